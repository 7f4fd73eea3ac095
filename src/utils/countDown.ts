import { getCurrentScope, onScopeDispose } from 'vue'
import { sysConfigTravel } from '@env/index'
import { timestamp } from '@/platform/clock'
import { formatSecondsToTime, readMoment } from './date-format'

/**
 * Counts whole seconds down to 0. It reads the clock instead of counting ticks, since a phone stops these while another
 * app is open.
 */
export function countDown() {
  let end = 0
  let stoppedAt: number | undefined
  let pattern = ''

  const getRemainingSeconds = (): number => Math.max(0, Math.round((end - (stoppedAt ?? timestamp())) / 1000))

  return {
    startCountdown(seconds: number, format: string): void {
      end = timestamp() + seconds * 1000
      stoppedAt = undefined
      pattern = format
    },
    stopCountdown(): void {
      stoppedAt ??= timestamp()
    },
    getRemainingSeconds,
    getRemainingTime: (): string =>
      pattern === 'mm:ss'
        ? minutesOf(getRemainingSeconds())
        : // A length of time has no time zone, while the formatter writes a moment in the local one.
          formatSecondsToTime(getRemainingSeconds() + new Date(0).getTimezoneOffset() * 60, pattern),
  }
}

/** "14:59"; of more than an hour all minutes: "74:59". */
export const minutesOf = (seconds: number): string =>
  [Math.floor(seconds / 60), seconds % 60].map((part) => String(part).padStart(2, '0')).join(':')

/** How long an order can still be paid, by its `payLastTime`; NaN where nobody can read that. */
export const secondsToPay = (last?: string): number =>
  last ? Math.floor((readMoment(last).getTime() - timestamp()) / 1000) : sysConfigTravel.payTime

/**
 * Tells the remaining time once a second, by default of the time to pay. At 0 it goes on telling "00:00" until it is
 * stopped, at the latest when the component that started it goes away.
 */
export function useCountDown() {
  const counter = countDown()
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = (): void => clearInterval(timer)
  if (getCurrentScope()) onScopeDispose(stop)

  return {
    start(seconds: number | undefined, format: string, tick?: (remaining: string) => void): void {
      stop()
      counter.startCountdown(seconds || sysConfigTravel.payTime, format)
      timer = setInterval(() => tick?.(counter.getRemainingTime()), 1000)
    },
    stop,
  }
}
