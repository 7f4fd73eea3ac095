import type { FormRow } from '@/components/form/rows'
import { getLan } from '@/locales'
import { datesText, placeText, type ApplyForm } from './apply-form'
import { chooseCity, chooseTravelType } from './choices'

type Row = FormRow<ApplyForm>

const of = (name: string) => () => getLan(`travel_apply.${name}`)
const ofChange = (name: string) => () => getLan(`travel_apply_change.${name}`)
const tip = (name: string) => () => getLan(`travel_apply.tipsMessage.${name}`)

/** What a trip within the country is asked for: where, when and why, and then what only some companies want to know. */
export const tripRows: Record<'trip' | 'more', Row[]> = {
  trip: [
    {
      name: 'reason',
      label: ofChange('reason'),
      isRequired: true,
      missing: tip('reasonTips'),
      placeholder: of('reasonPlaceholder'),
      text: ({ reason }) => reason,
      write: (form, text) => (form.reason = text),
      keyboard: 'lines',
      maxlength: 200,
    },
    {
      name: 'tripSelectItem',
      label: of('tripTypeLabel'),
      isRequired: true,
      missing: tip('tripSelectTips'),
      text: ({ tripSelectItem }) => tripSelectItem?.paramValue ?? '',
      choose: chooseTravelType,
    },
    { name: 'dates', label: of('datesLabel'), isRequired: true, missing: tip('dateTips'), text: datesText },
    {
      name: 'startCity',
      label: of('startCityLabel'),
      isRequired: true,
      missing: tip('startCityTips'),
      text: ({ startCity, startVillage }) => placeText(startCity, startVillage),
      choose: (form) => chooseCity(form, 'travelFrom'),
    },
    {
      name: 'endCity',
      label: of('endCityLabel'),
      isRequired: true,
      missing: tip('endCityTips'),
      text: ({ endCity, endVillage }) => placeText(endCity, endVillage),
      choose: (form) => chooseCity(form, 'travelTo'),
    },
  ],
  more: [
    {
      name: 'remark',
      label: ofChange('remark'),
      text: ({ remark }) => remark,
      write: (form, text) => (form.remark = text),
      keyboard: 'lines',
      maxlength: 200,
    },
  ],
}
