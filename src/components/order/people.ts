import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import type { Fact } from '@/utils/fact'
import { identityDealWith, mailDealWith, mobilePhoeDealWith } from '@/utils/masks'

/** Who travels, and whom to call, with their numbers and papers half hidden. */
export interface Person {
  name: string
  facts: Fact[]
}

interface Traveller {
  name?: string
  mobilePhone?: string
  /** 3: a passport. */
  idType?: Id
  idNumber?: string
}

const PASSPORT = 3

const mobileOf = (mobile?: string, end = 7) => ({
  label: getLan('mobilePhone'),
  text: mobilePhoeDealWith(mobile, 3, end),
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

/** Forms show two digits less of a number than orders do. */
const ON_FORMS = 9

/** Whoever is about to travel, on the form of an order. */
export const passenger = (
  {
    userCnName = '',
    mobilePhone,
    idNumber,
  }: { userCnName?: string; mobilePhone?: string; idNumber?: string },
  isAbroad: boolean,
): Person => ({
  name: userCnName,
  facts: [
    mobileOf(mobilePhone, ON_FORMS),
    isAbroad
      ? { label: getLan('passport'), text: passportDealWith(idNumber, 0) }
      : { label: getLan('idNumber'), text: identityDealWith(idNumber) },
  ],
})

/** Whom to call about an order that is being made. */
export const contactOnForm = ({
  userCnName: name = '',
  mobilePhone,
  email,
}: {
  userCnName?: string
  mobilePhone?: string
  email?: string
}): Person => ({
  name,
  facts: [mobileOf(mobilePhone, ON_FORMS), { label: getLan('email'), text: mailDealWith(email) }],
})

/** Beginning and end stay, a third of the number each; on an order, the last third loses its first sign. */
function passportDealWith(number = '', lost = 1): string {
  const third = Math.ceil(number.length / 3)
  const start = number.slice(0, Math.max(0, number.length - 2 * third))
  return start + '*'.repeat(third) + (third > lost ? number.slice(lost - third) : '')
}
