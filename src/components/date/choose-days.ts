import { h, render } from 'vue'
import { providePage, topPage } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { tellFailure } from '@/utils/tell-failure'

/** "yyyy-MM-dd", with " HH:mm" where times were asked for. */
export interface Days {
  start: string
  end: string
}

export interface DayBounds {
  /** Today, if nothing is given. */
  first?: string
  /** Five months on, if nothing is given. */
  last?: string
  withTimes?: boolean
  /** Stands under a single day. */
  tip?: string
  /** Why these days can't be taken: it is told, and the calendar stays. */
  objection?: (days: Days) => string | undefined
}

/** Forms load the calendar ahead: nobody waits for it after the tap. */
export const loadCalendar = () => import('./days-popup.vue')

/**
 * Opens a calendar above the page whose code runs. Undefined when it was closed without a choice.
 *
 *   const days = await chooseDays({ start: form.startDate, end: form.endDate })
 */
export const chooseDays = (chosen: Partial<Days>, bounds: DayBounds = {}): Promise<Days | undefined> =>
  open(chosen, bounds, true)

export const chooseDay = async (day: string, bounds: DayBounds = {}): Promise<string | undefined> =>
  (await open({ start: day }, bounds, false))?.start

async function open(chosen: Partial<Days>, bounds: DayBounds, range: boolean): Promise<Days | undefined> {
  const page = currentPage()
  const popup = await loadCalendar().catch(() => undefined)
  if (!popup) return void tellFailure(undefined)
  const host = document.querySelector('.page-host:not(.is-below) .page-scroll')
  if (!page || !host || topPage() !== page) return undefined
  const place = host.appendChild(document.createElement('div'))
  return new Promise<Days | undefined>((resolve) => {
    const closed = () => {
      render(null, place)
      place.remove()
    }
    const popupOnPage = {
      setup() {
        providePage(page)
        return () => h(popup.default, { chosen, bounds, range, onAnswer: resolve, onClosed: closed })
      },
    }
    render(h(popupOnPage), place)
  })
}
