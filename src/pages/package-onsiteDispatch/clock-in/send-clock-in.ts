import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { ClockIn, ClockInRecord } from '@/api/records/onsite'
import { Refused, refusal } from '@/api/refusal'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { pause } from '@/platform/idle'
import { readMoment } from '@/utils/date-format'
import { added, formSender } from '@/utils/sending-once'
import { ofDispatch, readClockIns } from '../clock-ins'

type Sent = Pick<ClockInRecord, 'location' | 'replenishTime' | 'replenishLocation'>

/** Whoever taps again within this time means the same clock-in; later it is the way home. */
const SAME_MS = 60 * 60_000
/** The platform notes the minute in which a clock-in arrives: a list that hangs may not cost one. */
const PATIENCE = 3000
/** So far a phone's clock may be ahead of the platform's. */
const CLOCKS_APART = 5 * 60_000

/**
 * A day has room for two: one that is sent again after a lost answer would use it up. What was forgotten is another one as
 * soon as its sheet opens anew and shows what is there, which `startLater` tells.
 */
export function sendingClockIns(applyId: () => Id) {
  const newSending = () => ({
    send: formSender<object, unknown>({ name: '打卡', busy: '' }),
    at: timestamp(),
    /** Without knowing what was there before: whether a lost answer had arrived, no list can tell then. */
    isBlind: false,
  })
  type Sending = ReturnType<typeof newSending>
  /** By day: a doubt about one holds back no other. */
  const later: Record<string, Sending> = {}
  let here = newSending()
  let begun = 0
  let ended = 0

  function sendingOf(day: string, { replenishTime }: Sent): Sending {
    if (replenishTime) return (later[day] ??= newSending())
    const at = timestamp()
    if (at - here.at >= SAME_MS) here = newSending()
    here.at = at
    return here
  }

  async function send(day: string, sent: Sent): Promise<void> {
    const sending = sendingOf(day, sent)
    const among = async () =>
      ((await readClockIns(applyId()))[day] ?? []).map((one) => ({ ...one, id: one.replenishTime }))
    const arrivalAmong = (rows: typeof among) =>
      added({
        among: rows,
        maker: null,
        facts: sent.replenishTime
          ? { replenishTime: sent.replenishTime, replenishLocation: sent.replenishLocation }
          : { location: sent.location },
        result: () => true,
      })
    // Nobody misses a clock-in because a list can't be had.
    const before = async () => {
      const asked = among().catch(among)
      // The time of what was forgotten is typed: no minute is lost by waiting.
      const known = await (sent.replenishTime ? asked : Promise.race([asked, pause(PATIENCE)])).catch(
        () => undefined,
      )
      sending.isBlind = !known
      return known
    }
    const tappedAt = timestamp()
    const isRecent = ({ replenishTime = '' }: ClockIn) =>
      !!sent.replenishTime || Number(readMoment(replenishTime)) >= tappedAt - CLOCKS_APART
    const arrival = arrivalAmong(among)
    const arrivalByTime = arrivalAmong(async () => (await among()).filter(isRecent))
    // Over a connection that breaks, the browser sends a copy, and only that one is refused. Where nobody knows what was there
    // before, the time tells whether the first has arrived: of what was forgotten it is a fact already.
    const find: typeof arrival.find = (known, isRefused) =>
      known || !isRefused ? arrival.find(known, isRefused) : arrivalByTime.find([], isRefused)
    begun++
    try {
      await sending.send({ day, ...sent }, async () => ({
        work: () => submit(sent),
        arrival: { before, find },
      }))
    } finally {
      ended++
    }
  }

  /**
   * For whoever asks for the records. What it gives is called once they are there, and tells whether they may show: they know
   * nothing of what was sent since. Once they show, the person decides: what was sent without them is no longer in doubt.
   */
  function recordsAsked(): () => boolean {
    const before = ended
    return () => {
      if (before !== ended) return false
      // Of one that is still under way they tell nothing.
      if (begun !== ended) return true
      if (here.isBlind) here = newSending()
      for (const [day, { isBlind }] of Object.entries(later)) if (isBlind) delete later[day]
      return true
    }
  }

  async function submit(sent: Sent): Promise<void> {
    const answer = await httpService.submitOnsiteRecord({ ...ofDispatch(applyId()), ...sent })
    const reason = refusal('submitOnsiteRecord', answer)
    if (reason !== undefined) throw new Refused(reason || getLan('onSiteDispatch.saveFail'))
  }

  const startLater = (day: string) => void delete later[day]
  return { send, startLater, recordsAsked }
}
