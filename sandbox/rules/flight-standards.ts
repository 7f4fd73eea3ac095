import type { Cabin } from '../state/flights.ts'
import { overStandardOf } from '../state/standards.ts'

type Limit = `${number}折` | '全价' | '启用' | ''

interface Standard {
  rankId: string
  economyDiscount: Limit
  businessDiscount: Limit
  firstDiscount: Limit
}

/** What each rank may book: up to a discount, at any price, or not at all. The strictest comes last. */
const standards: Standard[] = [
  { rankId: '33', economyDiscount: '全价', businessDiscount: '全价', firstDiscount: '' },
  { rankId: '32', economyDiscount: '全价', businessDiscount: '', firstDiscount: '' },
  { rankId: '31', economyDiscount: '8折', businessDiscount: '', firstDiscount: '' },
]

/** Abroad a class is open to a rank or not. */
const abroad = standards.map((standard) => ({ ...standard, economyDiscount: '启用' as const }))

export const standardsOf = (rankIds: string[]) =>
  [standards, abroad].flatMap((table, type) =>
    table
      .filter(({ rankId }) => rankIds.includes(rankId))
      .map((standard) => ({
        ...standard,
        substandardType: String(type),
        rankOverStandardControl: overStandardOf(standard.rankId),
      })),
  )

/** What approvers read of a traveller: up to which economy fare he or she books without asking. */
export const usualLimit = (rankId = ''): Limit =>
  standards.find((standard) => standard.rankId === rankId)?.economyDiscount ?? ''

const limitIn = { Y: 'economyDiscount', C: 'businessDiscount', F: 'firstDiscount' } as const

export function isOverStandard(rankId: string, { baseCabin, discount, tax }: Cabin): boolean {
  const table = tax === undefined ? standards : abroad
  const limit = table.find((standard) => standard.rankId === rankId)?.[limitIn[baseCabin]] ?? ''
  return limit === '' || (limit.endsWith('折') && discount > Number.parseFloat(limit) * 10)
}

/** Up to which discount a rank may book such a seat: 10 is the full fare; nothing where it may not, or where no fare counts. */
export function discountFor(rankId = '', { baseCabin }: Pick<Cabin, 'baseCabin'>): number | '' {
  const limit = standards.find((standard) => standard.rankId === rankId)?.[limitIn[baseCabin]] ?? ''
  if (limit === '全价') return 10
  return Number.parseFloat(limit) || ''
}
