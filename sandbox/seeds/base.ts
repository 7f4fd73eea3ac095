import type { Seed } from './seed.ts'

/** What concerns people and companies, whatever they do in the app. */
export const base: Seed = {
  parameters: {
    everyCompany: {
      AUDITSET_TYPE_CONTROL: 'true',
      AUTO_SCREENSHOT_POINT: '2',
      CREDIT_AUDIT_CONTROL: 'false',
      SENSITIVE_WORD_CONTROL: 'true',
      ENSITIVE_WORDS: '机密,绝密',
      SELECT_SHOW_RULE: '1',
    },
    platform: { IS_OPEN_EMPLOYEE_REGISTRATION: 'true', IS_OPEN_RETURN_ORDER: 'true' },
    /** 晨岭科技 has colleagues file each other's expenses, and people settle their trips themselves. */
    1001: {
      DISPLAY_ACCOUNTANT: 'true',
      ENABLE_OFFICIAL_ORDER_TO_PRIVATE_FEATURE: 'true',
      ENABLE_TRAVEL_REIMBURSEMENT_FEATURE: 'true',
    },
    /** 云帆协作 lets only its own staff log in. */
    1005: { VIRTUAL_BUSINESS_PERMISSIONS: 'true', BUSINESS_PERMISSIONS: '1' },
  },
  menus: {
    home: [
      'reimburse',
      'travelReimbursement',
      'orderConfirm',
      'costConfirm',
      'personTravel',
      'recuperation',
      'teambuilding',
      'messageBoard',
    ],
    my: [
      'myStanrd',
      'approvalBill',
      'confirmOrder',
      'recuperationOrder',
      'teambuildingOrder',
      'personalOrder',
      'myReimburse',
      'invoiceHeader',
      'NonCompanyPerson',
      'about',
    ],
  },
}
