import httpService from '@/api'
import { refusal, Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { getLoginContext } from '@/mixins/session-user'
import { modal, withLoading } from '@/utils/ModalsManager'
import { changed, sendOnce } from '@/utils/sending-once'
import { renewProfile, type UserRecord } from '../user-record'

type Call = 'modifyUserGender' | 'modifyUserEmail' | 'modifyUserPhone' | 'modifyUserIdNumber'
type Change = Partial<Record<'sex' | 'email' | 'mobilePhone' | 'idNumber', unknown>>

/** Sends one changed field; rejects unless the platform has taken it over. */
export async function sendField(user: UserRecord, call: Call, change: Change): Promise<void> {
  const { cid, userId } = user
  renewProfile()
  async function save() {
    // Whoever had to log in again meanwhile has another one.
    const { accessToken: tokenId } = (await getLoginContext()) ?? user
    const reason = refusal(call, await httpService[call]({ cid, userId, tokenId, ...change }))
    if (reason !== undefined) throw new Refused(reason)
  }
  const arrival = changed({ now: getLoginContext, facts: change as Required<Change>, result: () => {} })
  await sendOnce(save, arrival)
}

/** True when the platform has taken it over. What it refuses is told. */
export async function saveField(user: UserRecord, call: Call, change: Change): Promise<boolean> {
  try {
    await withLoading(sendField(user, call, change))
    return true
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    modal.showToast(failure.reason || getLan('services.operateError'))
    return false
  }
}
