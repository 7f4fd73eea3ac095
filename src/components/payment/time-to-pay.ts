import { ref, watch, type Ref } from 'vue'
import { minutesOf, secondsToPay, useCountDown } from '@/utils/countDown'

/**
 * How long an order can still be paid, as "14:59", and nothing where nobody can tell. `last` is its `payLastTime`, and
 * undefined once it isn't due. The platform gives an order up when its time is over, or a little later: `atEnd` is called
 * every second until then. It shows on the page of a payment (`package-pay/self-pay`) and in the head of an order
 * (`components/order/order-head`).
 */
export function useTimeToPay(last: () => string | undefined, atEnd: () => unknown): Ref<string> {
  const remaining = ref('')
  const { start, stop } = useCountDown()
  watch(
    last,
    (text) => {
      stop()
      const seconds = text === undefined ? NaN : secondsToPay(text)
      remaining.value = Number.isNaN(seconds) ? '' : minutesOf(Math.max(0, seconds))
      if (!remaining.value) return
      start(Math.max(1, seconds), 'mm:ss', (left) => {
        remaining.value = left
        if (left === '00:00') atEnd()
      })
    },
    { immediate: true },
  )
  return remaining
}
