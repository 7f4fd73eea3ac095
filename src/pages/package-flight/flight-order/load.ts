import { read } from '@/api/read'
import { loadCharge } from '@/components/booking/charge/load'
import { namePapers } from '@/components/booking/papers'
import { reasonList } from '@/components/booking/reasons/order-reasons'
import { readPassports } from '@/components/flight/passports'
import { loginContext } from '@/session'
import { retryOnce } from '@/utils/retry-once'
import { readSettings } from '@/utils/settings'
import { placeOf } from '@/components/booking/search-form/use-route-search'
import { isAsked, parameters, type FlightOrderForm, type ReasonField } from './order-form'

export async function loadOrder(form: FlightOrderForm): Promise<void> {
  const { from, to, isBookOther } = form.search
  const trip = {
    kind: 'flight',
    from: placeOf(from),
    to: placeOf(to),
    isBookOther,
    isChange: !!form.search.id,
  } as const
  askForReasons(form)
  await loadCharge(form, { ...trip, settings: () => readSettingsOf(form) }, [
    () => (form.isInter ? readPassports(form) : namePapers(form, !!form.search.id)),
  ])
}

async function readSettingsOf(form: FlightOrderForm): Promise<FlightOrderForm['settings']> {
  const settings = await readSettings(parameters)
  const offered = settings.isInsured && offerInsurance(form).catch(() => undefined)
  // Whoever has chosen it for another seat sees the whole price from the start.
  if (form.search.entered?.isInsured) await offered
  return settings
}

/** Its card is the last one, and fills in when it comes. Where none is to be had, people fly without one. */
async function offerInsurance(form: FlightOrderForm): Promise<void> {
  const found = await retryOnce(() => read.getInsureInfoList({ cid: loginContext().loginOrgId }))
  // A form that has failed to open asks once more: a second answer doesn't undo what was chosen by the first.
  if (form.insurance) return
  form.insurance = found?.[0]
  form.isInsured = !!form.insurance && !!form.search.entered?.isInsured
}

const lists: Record<ReasonField | 'special', string> = {
  tiqian: 'NO_DUE_REASON',
  zuidi: 'NO_LOWEST_REASON',
  chaobiao: 'FLIGHT_STANDARD_REASON',
  special: 'FLIGHT_SPEN_STANDARD_REASON',
  emergencyResaon: 'FLIGHT_EMERGENCY_REASON',
}
/** Abroad, these have lists of their own. */
const hasTwin = ['tiqian', 'zuidi', 'chaobiao']

/** They are there by the time somebody taps on the row. */
function askForReasons(form: FlightOrderForm): void {
  for (const [name, list] of Object.entries(lists) as [ReasonField | 'special', string][]) {
    if (!isAsked[name === 'special' ? 'chaobiao' : name](form)) continue
    const paramName = form.isInter && hasTwin.includes(name) ? `INTER_${list}` : list
    form.reasonLists[name] = reasonList(paramName)
  }
}
