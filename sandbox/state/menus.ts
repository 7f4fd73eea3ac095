import type { Post } from './people.ts'

/** The functions that a company's people find in the app. */
const menus = {
  home: {
    title: '首页',
    functions: [
      'apply',
      'flight',
      'hotel',
      'train',
      'useCar',
      'carApply',
      'reimburse',
      'travelReimbursement',
      'travelConfirm',
      'orderConfirm',
      'subsidyConfirm',
      'costConfirm',
      'personTravel',
      'recuperation',
      'teambuilding',
      'nationalTravel',
      'flightStatus',
      'messageBoard',
      // No tiles, but buttons on the cards of applications.
      'applyChange',
      'feeRecord',
    ],
  },
  my: {
    title: '我的',
    functions: [
      'myStanrd',
      'travelApply',
      'approvalBill',
      'confirmOrder',
      'flightOrder',
      'hotelOrder',
      'trainOrder',
      'alternateOrder',
      'useCarOrder',
      'recuperationOrder',
      'teambuildingOrder',
      'personalOrder',
      'myReimburse',
      'invoiceHeader',
      'hotelCollect',
      'NonCompanyPerson',
      'about',
    ],
  },
}

/** Whoever is not on the staff may travel, and no more. */
const forOutsiders = ['apply', 'flight', 'train', 'travelApply', 'flightOrder', 'trainOrder']

export function menusOf({ isVirtual }: Post): typeof menus {
  if (!isVirtual) return menus
  const only = ({ title, functions }: typeof menus.my) => ({
    title,
    functions: functions.filter((name) => forOutsiders.includes(name)),
  })
  return { home: only(menus.home), my: only(menus.my) }
}
