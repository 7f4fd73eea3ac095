import { Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { holdAsides } from '@/platform/dialogs'
import { withLoading } from './ModalsManager'
import { unsure } from './tell-failure'

/** That the line is lost is told once the work has ended so, and not while it asks again. */
export async function discreetly<Result>(work: () => Promise<Result>): Promise<Result> {
  const release = holdAsides()
  let isLost = false
  try {
    return await work()
  } catch (failure) {
    isLost = failure !== unsure && !(failure instanceof Refused)
    throw failure
  } finally {
    release(isLost)
  }
}

/** For questions that change nothing: nobody should have to tap again for a single lost answer, or even hear of it. */
export const retryOnce = <T>(ask: () => Promise<T>): Promise<T> => discreetly(() => ask().catch(ask))

/** The same for whoever can't go on before the answer, as on the way to an order. */
export const retryWithLoading = <T>(question: () => Promise<T>): Promise<T> =>
  withLoading(retryOnce(question), getLan('loading'))
