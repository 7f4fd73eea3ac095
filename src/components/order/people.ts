import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { identityDealWith, mailDealWith, mobilePhoeDealWith } from '@/utils/masks'

/** Who travels, and whom to call, with their numbers and papers half hidden. */
export interface Person {
  name: string
  facts: { label: string; text: string }[]
}

interface Traveller {
  name?: string
  mobilePhone?: string
  /** 3: a passport. */
  idType?: Id
  idNumber?: string
}

const PASSPORT = 3

const mobileOf = (mobile?: string) => ({
  label: getLan('mobilePhone'),
  text: mobilePhoeDealWith(mobile, 3, 7),
})

export const traveller = ({ name = '', mobilePhone, idType, idNumber }: Traveller): Person => ({
  name,
  facts: [
    mobileOf(mobilePhone),
    looseEqual(idType, PASSPORT)
      ? { label: getLan('passport'), text: passportDealWith(idNumber) }
      : { label: getLan('idNumber'), text: identityDealWith(idNumber, 6, 16) },
  ],
})

export const contact = ({
  name = '',
  mobilePhone,
  email,
}: {
  name?: string
  mobilePhone?: string
  email?: string
}): Person => ({
  name,
  facts: [mobileOf(mobilePhone), { label: getLan('email'), text: mailDealWith(email) }],
})

/** Beginning and end stay, a third of the number each; the last third loses its first sign. */
function passportDealWith(number = ''): string {
  const third = Math.ceil(number.length / 3)
  const start = number.slice(0, Math.max(0, number.length - 2 * third))
  return start + '*'.repeat(third) + (third > 1 ? number.slice(1 - third) : '')
}
