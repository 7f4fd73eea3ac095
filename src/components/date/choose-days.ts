import { h, render } from 'vue'
import { providePage, topPage } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { tellFailure } from '@/utils/tell-failure'
import type { DayBounds, Days } from './days'

export type { DayBounds, Days } from './days'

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
  // On a slow line people tap again before it shows.
  if (!page || !host || topPage() !== page || host.querySelector('.calendar-place')) return undefined
  const place = host.appendChild(document.createElement('div'))
  place.className = 'calendar-place'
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
