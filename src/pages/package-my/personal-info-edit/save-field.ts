import httpService from '@/api'
import { refusal, type AnswerOf } from '@/api/refusal'
import { getLan } from '@/locales'
import { writeStorage } from '@/platform/storage'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { UserRecord } from '../user-record'

type Call = 'modifyUserGender' | 'modifyUserEmail' | 'modifyUserPhone' | 'modifyUserIdNumber'

/** Sends one changed field; true when the platform has taken it over. */
export async function saveField(user: UserRecord, call: Call, change: object): Promise<boolean> {
  const { cid, userId, accessToken: tokenId } = user
  const answer = await withLoading<AnswerOf<Call>>(httpService[call]({ cid, userId, tokenId, ...change }))
  const reason = refusal(call, answer)
  if (reason !== undefined) {
    modal.showToast(reason || getLan('services.operateError'))
    return false
  }
  writeStorage('modifyPersonalInfoResult', 'true')
  return true
}
