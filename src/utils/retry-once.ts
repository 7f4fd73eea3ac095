/** For questions that change nothing: nobody should have to tap again for a single lost answer. */
export const retryOnce = <T>(ask: () => Promise<T>): Promise<T> => ask().catch(ask)
