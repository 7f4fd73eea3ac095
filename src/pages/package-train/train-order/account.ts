import httpService from '@/api'
import type { TrainBooking } from '@/api/records/train-booking'
import { loginContext } from '@/session'

const RAILWAY = '12306'

/** Other suppliers book in the person's own account. It goes with the request alone: no record keeps it. */
export async function withAccount(order: TrainBooking): Promise<TrainBooking> {
  if (order.source === RAILWAY) return order
  // A refusal means that there is none, too: the supplier tells whether it needs one.
  const { data: account } = await httpService.getTrainUserByUserId({ userId: loginContext().userId })
  return { ...order, userName: account?.trainuser, password: account?.trainpassword }
}
