import httpService from '@/api'
import type { allCalls } from './all-calls'
import { refusal, Refused, type CallName } from './refusal'

type Calls = typeof allCalls
type DataOf<Answer> = NonNullable<Answer> extends { data: infer Data } ? Data : never

/**
 * Every call again, for what a page shows or goes by: gives the answer's `data`, and ends with the platform's reason when
 * that has refused. So nobody takes a refusal for an empty list.
 *
 *     const countries = (await read.getCountryList({})) ?? []
 */
export const read = new Proxy(
  {},
  {
    get:
      (_, call: CallName) =>
      async (...query: unknown[]) => {
        const answer = await (
          httpService[call] as (...query: unknown[]) => Promise<{ data: unknown } | null>
        )(...query)
        const reason = refusal(call, answer as never)
        if (reason !== undefined) throw new Refused(reason)
        return answer?.data
      },
  },
) as {
  readonly [Name in CallName]: (
    ...query: Parameters<Calls[Name]>
  ) => Promise<DataOf<Awaited<ReturnType<Calls[Name]>>>>
}
