import { parsed } from '@/api/answers'

/**
 * What was booked. An order carries it as JSON text; rows from elsewhere bring the record itself. A damaged one leaves its
 * facts out.
 */
export function orderDataOf<Data extends object>(
  { orderData }: { orderData?: unknown },
  otherwise: Partial<Data> = {},
): Partial<Data> {
  try {
    return (parsed(orderData) as Partial<Data> | null | undefined) || otherwise
  } catch {
    return otherwise
  }
}
