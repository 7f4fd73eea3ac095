import type { StaffRecord } from '@/api/records/registration'
import { getLan } from '@/locales'
import { forgetOnLogout } from '@/session'

/** Something to choose: the text shown and its id. */
export interface Option {
  name: string
  value: string | number
}
export type ChoiceType = 'sex' | 'unitName' | 'compName' | 'costCenterName' | 'rankName'

/** How far a registration has come. */
export const step = { verify: 0, confirm: 1, done: 2 } as const

/** Whoever comes back to try again finds the account typed last. */
let lastAccount = ''
export const keepAccount = (account: string): void => void (lastAccount = account)
forgetOnLogout(() => keepAccount(''))

export const getData = () => ({
  active: step.verify as number,
  mobilePhone: '',
  /** The account in the client's own system. */
  email: lastAccount,
  verCode: '',
  verCodeSrc: '',
  code: '',
  /** Who the verified person may be: one record for each company. */
  infos: [] as StaffRecord[],
  formData: { userName: '', idNumber: '', dxid: '', userCode: '' },
  choices: {} as Partial<Record<ChoiceType, Option>>,
  options: {
    sex: getLan<string[]>('staffRegister.sexOptions', []).map((name, value) => ({ name, value })),
    unitName: [],
    compName: [],
    costCenterName: [],
    rankName: [],
  } as Record<ChoiceType, Option[]>,
})
export type Model = ReturnType<typeof getData>
