import httpService from '@/api'
import { refusal } from '@/api/refusal'
import { goBack } from '@/mixins/travelMixin'
import { writeStorage } from '@/platform/storage'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { UserRecord } from '../user-record'

type Call = 'modifyUserGender' | 'modifyUserEmail' | 'modifyUserPhone' | 'modifyUserIdNumber'

/** Sends one changed field. The profile is told of it and comes back into sight, unless the platform refuses. */
export async function saveField(user: UserRecord, call: Call, change: object): Promise<void> {
  const { cid, userId, accessToken: tokenId } = user
  const answer = await withLoading(httpService[call]({ cid, userId, tokenId, ...change }))
  const reason = refusal(call, answer)
  if (reason !== undefined) return modal.showToast(reason)
  writeStorage('modifyPersonalInfoResult', 'true')
  await goBack()
}
