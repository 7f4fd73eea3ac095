import { getLan } from '@/locales'
import httpService from '@/api'
import type { allCalls } from './all-calls'
import { Missing, refusal, Refused, type CallName } from './refusal'

type Calls = typeof allCalls
type Answer = { data: unknown; code?: unknown } | null
type DataOf<Answer> = NonNullable<Answer> extends { data: infer Data } ? Data : undefined

type Throwing = {
  readonly [Name in CallName]: (
    ...query: Parameters<Calls[Name]>
  ) => Promise<DataOf<Awaited<ReturnType<Calls[Name]>>>>
}

/** Every call again: gives the answer's `data`, and throws what the platform has refused. */
const throwing = (unexplained: (answer: Answer) => Refused): Throwing =>
  new Proxy(
    {},
    {
      get:
        (_, call: CallName) =>
        async (...query: unknown[]) => {
          const answer = await (httpService[call] as (...query: unknown[]) => Promise<Answer>)(...query)
          const reason = refusal(call, answer as never)
          if (reason !== undefined) throw reason ? new Refused(reason) : unexplained(answer)
          return answer?.data
        },
    },
  ) as Throwing

/**
 * For what a page shows or goes by: it ends with the platform's reason when that has refused, so nobody takes a refusal
 * for an empty list.
 *
 *     const countries = (await read.getCountryList({})) ?? []
 */
export const read = throwing((answer) => (Number(answer?.code ?? 0) >= 400 ? new Refused('') : new Missing()))

/**
 * For what changes something: whatever comes after it holds only if the platform has done it. `useSubmit` tells the reason.
 *
 *     await write.cancelBill(bill)
 *     modal.showToast(getLan('common_button.operateSuccessfully'))
 */
export const write = throwing(() => new Refused(getLan('services.operateError')))
