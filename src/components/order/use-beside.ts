import { shallowRef } from 'vue'
import { ask, type Asked } from '@/utils/asked'

/**
 * For what only adds something to orders, such as the company's settings: it is asked for `beside` the orders, which wait for it
 * for a second at most. They are laid out with `shown`: what comes later would push rows about, and stays out until they are
 * read again. Where it may add a button to others, these wait for `asked`.
 */
export function useBeside<Data>(question: () => Promise<Data>) {
  const asked = shallowRef<Asked<Data>>()
  const shown = shallowRef<Data>()

  /** `isMore`: they join others, which stay as they are. */
  async function beside<Orders>(reading: Promise<Orders>, isMore = false): Promise<Orders> {
    if (isMore) return reading
    if (asked.value?.state === 'error') void asked.value.again()
    asked.value ??= ask(question)
    const orders = await reading
    shown.value = await asked.value.inTime()
    return orders
  }

  return { asked, shown, beside }
}
