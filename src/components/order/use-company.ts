import { computed, shallowRef } from 'vue'
import { ask, type Asked } from '@/utils/asked'
import { readSettings, type Setting, type Settings } from '@/utils/settings'

/**
 * What the company has set for orders, on the page of one: nothing where it can't be had. The page is laid out with `shown`,
 * which never comes late. Where it may add a button, all of them wait for `known`: it would push another one under somebody's
 * finger.
 */
export function useCompany<Table extends Record<string, Setting>>(table: Table) {
  const asked = shallowRef<Asked<Settings<Table>>>()
  const shown = shallowRef<Partial<Settings<Table>>>({})
  const known = computed((): Partial<Settings<Table>> | undefined =>
    !asked.value || asked.value.state === 'loading' ? undefined : (asked.value.data ?? {}),
  )

  /** Asks while the order is read, which then waits for it for a second at most. */
  async function beside<Order>(reading: Promise<Order>): Promise<Order> {
    if (asked.value) void asked.value.again()
    else asked.value = ask(() => readSettings(table))
    const order = await reading
    shown.value = (await asked.value.soon()) ?? {}
    return order
  }

  return { shown, known, beside }
}
