import { sysConfigTravel } from '@env/index'
import { requirePlugin } from '@/platform/device'
import { modal } from '../ModalsManager'
import { jgNavigate, type PushPayload } from './open-page'

/** The phone shell's plug-in of the push service. */
export interface PushPlugin {
  setUp(appKey: string): Promise<{ code: number }>
  setAlias(alias: { seq: number; alias: string }): Promise<unknown>
  deleteAlias(alias: { seq: number; alias: string }): Promise<unknown>
  /** Hears of every notification that is tapped, also of the one that has started the app. */
  onTapped(open: (payload: PushPayload | string) => void): unknown
}

/** From now on notifications for this account reach this phone. */
export const setJgAlias = (alias: string): Promise<void> =>
  withPush(async (push) => {
    const { code } = await push.setUp(import.meta.env.VITE_PUSH_APP_KEY ?? '')
    if (code === 0) await push.setAlias({ seq: sequenceNumber(), alias })
  })

export const deleteJgAlias = (alias: string): Promise<void> =>
  withPush((push) => push.deleteAlias({ seq: sequenceNumber(), alias }))

/** A tapped notification leads to the page of which it speaks. */
export const followNotifications = (): Promise<void> => withPush((push) => push.onTapped(jgNavigate))

async function withPush(work: (push: PushPlugin) => unknown): Promise<void> {
  // In a browser there is no push, and nothing to complain about.
  const push = sysConfigTravel.hasPush ? requirePlugin<PushPlugin>('push') : undefined
  if (!push) return
  try {
    await work(push)
  } catch {
    modal.showToast('调用极光插件失败')
  }
}

/** Four digits from 1 to 8. */
const sequenceNumber = (): number =>
  Number(Array.from({ length: 4 }, () => 1 + Math.floor(Math.random() * 8)).join(''))
