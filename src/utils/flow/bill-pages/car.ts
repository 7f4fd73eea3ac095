/*
 * Gives car bills a traveller page, taken from the car application kind, and no approver page.
 */
import { applicationKind } from '@/utils/application-kinds'
import { applyType, billTypeTravel } from '@/utils/common/codes'
import type { BillPages } from '../bill-pages'

const { details } = applicationKind(applyType.car).pages

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.car]: { traveller: details },
}
