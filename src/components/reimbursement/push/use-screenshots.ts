import { onScopeDispose, shallowReactive } from 'vue'
import { read } from '@/api/read'
import httpService from '@/api'
import type { CostsQuery } from '@/api/records/push'
import { codeIs } from '@/api/result'
import { textsOf } from '@/locales'
import { pause } from '@/platform/idle'
import { uuid } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { failureText } from '@/utils/tell-failure'

const FIRST_LOOK = 1000
const NEXT_LOOK = 2000
const PATIENCE = 20_000
const ALL = 100

const percentOf = (percent: unknown): number => Math.min(ALL, Math.max(0, Number(percent) || 0))

/** Whether the platform has a picture of each of them. Throws where it doesn't say. */
export async function areTaken(pictures: CostsQuery): Promise<boolean> {
  const job = await read.getPercentScreenShotOneKey({ ...pictures, uuid: uuid() })
  return percentOf(job?.percent) === ALL
}

/**
 * Has the platform take pictures of applications and their orders, as the accountants want them, and shows how far it is. One
 * job at a time: what an earlier one still answers is not heard.
 */
export function useScreenshots() {
  const text = textsOf('pushOrder')
  const job = shallowReactive({ isOpen: false, isRunning: false, percent: 0, title: '' })
  let newest = 0
  let cancel = (): void => {}
  onScopeDispose(() => newest++)

  /** True once all are taken. `late` is told when the platform takes longer than anybody waits; it goes on by itself. */
  function take(pictures: CostsQuery, late = text('screenshotReload')): Promise<boolean> {
    const turn = ++newest
    const query = { ...pictures, uuid: uuid() }
    Object.assign(job, { isOpen: true, isRunning: true, percent: 0, title: text('screenshotWait') })

    return new Promise((resolve) => {
      const hasEnded = () => turn !== newest || !job.isRunning
      function end(title: string, isDone = false) {
        if (hasEnded()) return
        Object.assign(job, { isRunning: false, isOpen: !isDone, title })
        if (isDone) modal.showToast(title, 'success')
        resolve(isDone)
      }
      cancel = () => {
        Object.assign(job, { isRunning: false, isOpen: false })
        resolve(false)
        void giveUp(query)
      }
      void start(query, late, end)
      void watch(query, hasEnded, end)
      setTimeout(() => end(late), PATIENCE)
    })
  }

  async function start(query: CostsQuery, late: string, end: (title: string, isDone?: boolean) => void) {
    try {
      const answer = await httpService.getScreenShotOneKey(query)
      const isDone = percentOf(answer.data?.rows?.[0]?.shotPercentVo?.percent) === ALL
      if (!codeIs(answer, 200)) end(answer.message || failureText(answer))
      else end(isDone ? text('screenshotSuccess') : late, isDone)
    } catch {
      // The line is lost, the platform may go on: how far it is tells.
    }
  }

  async function watch(
    query: CostsQuery,
    hasEnded: () => boolean,
    end: (title: string, isDone: boolean) => void,
  ) {
    for (let wait = FIRST_LOOK; ; wait = NEXT_LOOK) {
      await pause(wait)
      if (hasEnded()) return
      const answer = await httpService.getPercentScreenShotOneKey(query).catch(() => undefined)
      if (hasEnded()) return
      if (!codeIs(answer, 0, 200)) continue
      job.percent = percentOf(answer!.data?.percent)
      if (job.percent === ALL) return end(text('screenshotSuccess'), true)
    }
  }

  async function giveUp(query: CostsQuery) {
    const work = () => httpService.cancelScreenShotOneKey(query).catch(() => undefined)
    const answer = await withLoading(work, text('cancellingScreenshot'))
    modal.showToast(codeIs(answer, 200) ? text('canceledScreenshot') : answer?.message || failureText(answer))
  }

  /** The popup's only button: cancels while the job runs, and closes what it has told. */
  function close() {
    if (job.isRunning) cancel()
    else job.isOpen = false
  }
  return { job, take, close }
}

export type Screenshots = ReturnType<typeof useScreenshots>
