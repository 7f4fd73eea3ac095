import { read } from '@/api/read'
import { loadCharge } from '@/components/booking/charge/load'
import { namePapers } from '@/components/booking/papers'
import { readPassports } from '@/components/flight/passports'
import { loginContext } from '@/session'
import { retryOnce } from '@/utils/retry-once'
import { readSettings } from '@/utils/settings'
import { placeOf } from '@/components/booking/search-form/use-route-search'
import { isAsked, parameters, type FlightOrderForm, type ReasonField } from './order-form'

export async function loadOrder(form: FlightOrderForm): Promise<void> {
  const { from, to, isBookOther } = form.search
  const trip = { kind: 'flight', from: placeOf(from), to: placeOf(to), isBookOther } as const
  await loadCharge(form, { ...trip, settings: () => readSettingsOf(form) }, [
    () => readReasons(form),
    () => (form.isInter ? readPassports(form) : namePapers(form, !!form.search.id)),
  ])
}

async function readSettingsOf(form: FlightOrderForm): Promise<FlightOrderForm['settings']> {
  const settings = await readSettings(parameters)
  if (settings.isInsured) form.insurance = await readInsurance().catch(() => undefined)
  return settings
}

/** Where none is to be had, people fly without one. */
const readInsurance = async () =>
  (await retryOnce(() => read.getInsureInfoList({ cid: loginContext().loginOrgId })))?.[0]

const lists: Record<ReasonField | 'special', string> = {
  tiqian: 'NO_DUE_REASON',
  zuidi: 'NO_LOWEST_REASON',
  chaobiao: 'FLIGHT_STANDARD_REASON',
  special: 'FLIGHT_SPEN_STANDARD_REASON',
  emergencyResaon: 'FLIGHT_EMERGENCY_REASON',
}
/** Abroad, these have lists of their own. */
const hasTwin = ['tiqian', 'zuidi', 'chaobiao']

async function readReasons(form: FlightOrderForm): Promise<void> {
  const cid = loginContext().loginOrgId
  const asked = Object.entries(lists).filter(([name]) =>
    isAsked[name === 'special' ? 'chaobiao' : (name as ReasonField)](form),
  )
  await Promise.all(
    asked.map(async ([name, list]) => {
      const paramName = form.isInter && hasTwin.includes(name) ? `INTER_${list}` : list
      // Whoever is shown no list says it in own words.
      const data = await retryOnce(() => read.getReasonList({ cid, paramName })).catch(() => undefined)
      form.reasonLists[name as ReasonField] = data ?? []
    }),
  )
}
