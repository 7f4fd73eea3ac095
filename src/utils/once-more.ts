/** For questions that change nothing: nobody should have to tap again for a single lost answer. */
export const onceMore = <T>(ask: () => Promise<T>): Promise<T> => ask().catch(ask)
