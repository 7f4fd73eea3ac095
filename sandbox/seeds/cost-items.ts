import type { Seed } from './seed.ts'

/** Costs that people enter by hand. 远桥贸易 (1002) hands them straight on to its accounts, which want to know more of them. */
export const costItems: Seed = {
  parameters: {
    everyCompany: {
      APPLY_STRONGLY_RELATE_CONTROL_SUBSIDY: '2',
      APPLY_ADVANCE_DAY_SUBSIDY: '1',
      APPLY_BACK_DAY_SUBSIDY: '1',
    },
    1002: {
      IS_OPEN_UNSENSIBLE_REIMBURSEMENT: 'true',
      IS_OPEN_AUTO_REIMBURSEMENT: 'true',
      ENABLE_SUBSIDY_DAYS_INTERVAL: 'true',
      SELECT_SUBSIDY_DAYS_INTERVAL: '0.5',
      ENBALE_COST_SUPPLEMENT_REMINDER: 'true',
      COST_SUPPLEMENT_REMINDER_MESSAGE: '请在行程结束后10天内补录全部费用。',
    },
  },
}
