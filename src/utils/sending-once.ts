import { looseEqual } from './commonUtil'

/**
 * For what must not be there twice. After a lost answer nobody knows whether the platform has done its work, so it is
 * looked for: at once, and again before the same thing is sent anew.
 */
export function sendingOnce<Result>() {
  let unsure: { content: unknown; find: () => Promise<Result | undefined> } | undefined
  return {
    /** What an earlier attempt to send the same has brought about after all. */
    async findEarlier(content: unknown): Promise<Result | undefined> {
      return unsure && looseEqual(unsure.content, content) ? unsure.find() : undefined
    },
    async send(
      work: () => Promise<Result | undefined>,
      content: unknown,
      find: () => Promise<Result | undefined>,
    ): Promise<Result | undefined> {
      try {
        const result = await work()
        unsure = undefined
        return result
      } catch (failure) {
        unsure = { content, find }
        const result = await find().catch(() => undefined)
        if (result === undefined) throw failure
        return result
      }
    },
  }
}

/** What has been done may show only a moment later, and a line that has lost an answer loses questions, too. */
export async function lookUpTwice<Result>(
  look: () => Promise<Result | undefined>,
): Promise<Result | undefined> {
  const found = await look().catch(() => undefined)
  if (found !== undefined) return found
  await new Promise((resolve) => setTimeout(resolve, 2000))
  return look()
}

export type SendingOnce<Result> = ReturnType<typeof sendingOnce<Result>>
