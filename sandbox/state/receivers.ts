/** Who takes bills in each company's finance department. */
const receivers: Record<string, { agentUserId: string; agentUserName: string }[]> = {
  1001: [
    { agentUserId: 'BZ01', agentUserName: '总部报账岗（周青）' },
    { agentUserId: 'BZ02', agentUserName: '研发报账岗（钱明川）' },
  ],
  1002: [{ agentUserId: 'BZ11', agentUserName: '综合报账岗（陈屿）' }],
  1003: [
    { agentUserId: 'BZ21', agentUserName: '共享中心一组' },
    { agentUserId: 'BZ22', agentUserName: '共享中心二组' },
  ],
}

/**
 * A company without an entry gets an empty list, so callers can loop without a check: "1002"
 * yields one receiver, "1001" two.
 */
export const receiversOf = (cid: string) => receivers[cid] ?? []
