import { getLan } from '@/locales'
import { modal, withLoading } from '@/utils/ModalsManager'

type PageId = number | undefined

/** The page of every step that is under way: however often a button is pressed, the step is taken once. */
const busyPages: PageId[] = []

export const isBusy = (page: PageId): boolean => busyPages.includes(page)

/** The indicator stops fingers, but no keys. The page's own indicator ends here. */
export function busy<T>(page: PageId, work: Promise<T>): Promise<T> {
  busyPages.push(page)
  const result = withLoading(work, getLan('loading')).finally(() =>
    busyPages.splice(busyPages.indexOf(page), 1),
  )
  modal.hideLoading()
  return result
}
