import { memory } from './platform.ts'

/** One line of what a company may spend in a year. */
interface BudgetLine {
  id: string
  caption: string
  amount: number
  /** By whatever else the line pays for. */
  spent: number
}

/** The same for every company. */
export const budgetPlan = {
  id: '70000000000000071',
  name: '年度费用控制',
  lines: [
    { id: '7001', caption: '差旅费', amount: 200_000, spent: 60_000 },
    { id: '7002', caption: '会议费', amount: 20_000, spent: 17_000 },
  ] as BudgetLine[],
}

/** What a company's finance system holds back for an application. */
export interface Occupation {
  cid: string
  applyNum: string
  lineId: string
  amount: number
}

export const occupationsOf = memory<Occupation[]>(() => [])

/** The platform's own notes on who occupies a budget: company and application number. */
export const budgetNotesOf = memory(() => new Set<string>())
