/**
 * Builds a fixed list of projects at load, each with its own items, whose ids extend the
 * project's: E2 has E21 to E23.
 */
interface Estimate {
  id: string
  name: string
  items: { itemId: string; name: string; allMoney: number; paymentAmountAccount: number }[]
}

/**
 * Both sums grow with position: the third item gets 150000 and 24000.
 */
const items = (project: string) =>
  ['勘察费', '设计费', '监理费'].map((name, at) => ({
    itemId: `${project}${at + 1}`,
    name,
    allMoney: 50_000 * (at + 1),
    paymentAmountAccount: 8_000 * (at + 1),
  }))

/** What the engineering projects of every company may spend. */
export const estimates: Estimate[] = ['滨江变电站改造', '北区数据中心', '南区厂房扩建', '滨江码头照明'].map(
  (name, at) => ({ id: `E${at + 1}`, name, items: items(`E${at + 1}`) }),
)
