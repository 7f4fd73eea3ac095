import type { Order } from '../state/orders.ts'
import type { Kind } from './kind.ts'

const files = import.meta.glob<Record<string, Kind>>(['./*.ts', '!./index.ts', '!./kind.ts'], { eager: true })

/** Read when somebody asks: what a kind does may itself need the others. */
export const kinds = (): Kind[] => Object.values(files).flatMap((file) => Object.values(file))

export const kindOf = ({ typeId }: Pick<Order, 'typeId'>): Kind =>
  kinds().find((kind) => kind.typeId === typeId)!

/** An order as its own page reads it; {} where there is none. */
export const recordOf = (order?: Order): object => (order && kindOf(order).details?.(order)) ?? order ?? {}
