import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { codeIs } from '@/api/result'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { getLoginContextSync, ownerOfSession } from '@/session'

/** The staged roll-out: its members reach the grey service paths and the grey update channel. */
export async function getGreyInfoByUser(): Promise<void> {
  const context = getLoginContextSync()?.LoginContext
  if (!sysConfigTravel.isOpenGrey || !context) return
  const asking = ownerOfSession()
  const answer = await httpService.getGreyInfoByUser({ cid: context.loginOrgId, userId: context.userId })
  // Whoever logged out or switched company meanwhile must not get the earlier user's answer.
  if (!codeIs(answer, 200) || ownerOfSession() !== asking) return
  writeStorage('isGrey', answer.data)
  if (!answer.data) return removeStorage('isGreyFirstTime')
  if (!readStorage('isGreyFirstTime')) {
    void import('@/utils/update').then(({ checkUpdate }) => checkUpdate())
    writeStorage('isGreyFirstTime', true)
  }
}

let timer: ReturnType<typeof setInterval> | undefined

/** Checks now, and then every minute until logout. The home page waits for the first check. */
export async function getGreyInterval(): Promise<void> {
  clearIntervalGrey()
  if (!sysConfigTravel.isOpenGrey) return
  try {
    await getGreyInfoByUser()
    clearInterval(timer)
    timer = setInterval(() => {
      getGreyInfoByUser().catch(() => {})
    }, sysConfigTravel.intervalGrey)
  } catch {
    clearIntervalGrey()
  }
}

export function clearIntervalGrey(): void {
  writeStorage('isGrey', false)
  removeStorage('isGreyFirstTime')
  clearInterval(timer)
}
