import { sysConfigTravel } from '@env/index'
import { directoryDomain } from '@env/user-centre'
import httpService from '@/api'
import { textOf } from '@/api/refusal'
import { mentionRefusal, passes } from '@/components/form/checks'
import { getLan, LanguageLoader, textsOf } from '@/locales'
import { secEncrypt } from '@/utils/login/credentials'
import { centreToken } from '@/utils/login/centre-token'
import { modal, withLoading } from '@/utils/ModalsManager'

export const getData = () => ({ oldPassword: '', newPassword: '', confirmNewPassword: '' })
type Model = ReturnType<typeof getData>

const text = textsOf('forget_password_page')

export const isComplete = ({ oldPassword, newPassword, confirmNewPassword }: Model): boolean =>
  passes(
    [
      [!oldPassword, text('enterPassword')],
      [!newPassword, text('enterNewPasswordMsg')],
      [!confirmNewPassword, text('enterConfirmPasswordMsg')],
      [newPassword !== confirmNewPassword, text('confirmPsdNotSame')],
      // The centre's cipher tears the halves of an emoji apart: such a password would open nothing.
      [/[\ud800-\udfff]/.test(newPassword), text('rtqPassWordRule')],
    ],
    mentionRefusal,
  )

/** Why the user centre can't change this account's password, if so. */
export function foreignAccount(userName: string): string | undefined {
  const party = sysConfigTravel.rtqSpecialAccountParty.find((entry) => entry && userName.includes(entry))
  if (!party) return undefined
  return text(party.includes(directoryDomain) ? 'aDAcountNoCanModify' : 'specialAccountNoCanModify')
}

/** False when the user centre refuses, which the person has then read. */
export async function modifyUserPassword(
  { oldPassword, newPassword }: Model,
  userName: string,
): Promise<boolean> {
  const { data, message } = await withLoading(async () => {
    const [account, oldPwd, newPwd] = await Promise.all([userName, oldPassword, newPassword].map(secEncrypt))
    return httpService.modifypswforsecurityByLocale({
      ip: '',
      userName: account!,
      oldPwd: oldPwd!,
      newPwd: newPwd!,
      locale: LanguageLoader.choice || 'zh-cn',
      tenantId: '-1',
      tokenId: centreToken(),
    })
  }, getLan('loading'))
  const isChanged = data === 'right'
  // The reason takes the place of the result, or stands beside it.
  const reason = textOf(data) || message || getLan('networkError.networkErrorMsg')
  modal.showToast(isChanged ? text('updatePassWordSucess') : reason)
  return isChanged
}
