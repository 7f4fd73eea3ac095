import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import type { Fact } from '@/utils/fact'
import { isIdentityCard, paperType } from '@/utils/identity-numbers'
import { mailDealWith, mobilePhoeDealWith, paperDealWith } from '@/utils/masks'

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
  /** Not all orders tell it. */
  idTypeName?: string
  idNumber?: string
}

function paperOf({ idType, idTypeName, idNumber }: Traveller, isOrder: boolean): Fact {
  const name = looseEqual(idType, paperType.passport) ? getLan('passport') : idTypeName
  return {
    label:
      !idNumber || isIdentityCard(idNumber)
        ? getLan('idNumber')
        : name || getLan('personal_info.cardInfoRelate.cardNum'),
    text: paperDealWith(idNumber, isOrder),
  }
}

const mobileOf = (mobile?: string, end = 7) => ({
  label: getLan('mobilePhone'),
  text: mobilePhoeDealWith(mobile, 3, end),
})

export const traveller = (one: Traveller): Person => ({
  name: one.name ?? '',
  facts: [mobileOf(one.mobilePhone), paperOf(one, true)],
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
export const passenger = (one: Traveller & { userCnName?: string }): Person => ({
  name: one.userCnName ?? '',
  facts: [mobileOf(one.mobilePhone, ON_FORMS), paperOf(one, false)],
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
