import { getLan } from '@/locales'
import { withLoading } from './ModalsManager'

/** For questions that change nothing: nobody should have to tap again for a single lost answer. */
export const retryOnce = <T>(ask: () => Promise<T>): Promise<T> => ask().catch(ask)

/** The same for whoever can't go on before the answer, as on the way to an order. */
export const retryWithLoading = <T>(question: () => Promise<T>): Promise<T> =>
  withLoading(retryOnce(question), getLan('loading'))
