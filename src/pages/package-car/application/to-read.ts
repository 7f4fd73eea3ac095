/*
 * Describes how a car application is shown for reading, as an `applyKind` with two fields of its
 * own, the hours and the name of the rule. Both are read from the stored record, and the rows then
 * turn the form's values into labelled text. Nothing flows back from here.
 */
import type { CarApply } from '@/api/records/car'
import type { TravelApply } from '@/api/records/application'
import { applyKind, type KeptField } from '@/components/application/apply-kind'
import type { ApplyForm } from '@/components/application/apply-form'
import { textsOf } from '@/locales'
import { applyType } from '@/utils/common'
import { toCarForm } from './record'
import { hoursText } from './rules'

/** What there is to read in an application for a car. It is written in a form of its own. */
interface Ride {
  hours: string
  ruleName: string
}

const label = textsOf('carApply')
/** Only read here: the form has its own way to the platform. */
const readAs = (read: (stored: CarApply) => string): KeptField<string, ApplyForm & Ride> => ({
  // Adds nothing to a record, so these two fields can't overwrite anything when one is written.
  write: () => ({}),
  read: (stored: TravelApply) => read(stored as CarApply),
})

export const carToRead = applyKind<Ride>({
  applyType: applyType.car,
  detailsTitle: 'carApply.carApplyBillDetail',
  // Empty hours are a valid start: `hoursText` turns them into an empty text.
  begin: () => ({ hours: '', ruleName: '' }),
  fields: {
    hours: readAs((stored) => toCarForm(stored, []).hours ?? ''),
    ruleName: readAs(({ requlationName = '' }) => requlationName),
  },
  rows: [
    [
      { name: 'hours', label: () => label('useCarTime'), text: ({ hours }) => hoursText(hours) },
      { name: 'ruleName', label: () => label('useCarRequlation'), text: ({ ruleName }) => ruleName },
      {
        name: 'startPlace',
        label: () => label('startCity'),
        // Empty parts are dropped before joining, so a city without a place, or a place without a
        // city, leaves no stray space.
        text: ({ startCity, startVillage }) => [startCity, startVillage].filter(Boolean).join(' '),
      },
      {
        name: 'endPlace',
        label: () => label('endCity'),
        text: ({ endCity, endVillage }) => [endCity, endVillage].filter(Boolean).join(' '),
      },
      { name: 'remark', label: () => label('remarkLabel'), text: ({ remark }) => remark },
    ],
  ],
})
