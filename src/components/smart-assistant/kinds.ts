import { assistantAgent } from '@/utils/common-buession/assistant-agent'

/** What somebody can ask the assistant for, and how it introduces itself. */
export const assistantKinds = [
  {
    optValue: assistantAgent.PTWD,
    optName: '普通问答',
    memo: '您可以问我预订、改签、审批等任何差旅问题。',
  },
  {
    optValue: assistantAgent.ZCJD,
    optName: '政策解读',
    memo: '我来为您解读公司的差旅制度，例如：住宿标准是多少？',
  },
  {
    optValue: assistantAgent.ZNBZ,
    optName: '智能补助',
    // Otherwise it begins with the trips.
    memo: '您暂时没有需要补助的申请单',
  },
]
