import { getLan } from '@/locales'
import httpService from '@/api'
import type { allCalls } from './all-calls'
import { isOutOfOrder, Missing, refusal, Refused, textOf, type CallName } from './refusal'

type Calls = typeof allCalls
type Answer = { data: unknown; code?: unknown; message?: unknown } | null
type DataOf<Answer> = NonNullable<Answer> extends { data: infer Data } ? Data : undefined

type Throwing = {
  readonly [Name in CallName]: (
    ...query: Parameters<Calls[Name]>
  ) => Promise<DataOf<Awaited<ReturnType<Calls[Name]>>>>
}

type Telling = {
  readonly [Name in CallName]: (...query: Parameters<Calls[Name]>) => Promise<string>
}

/** Every call again: gives the answer's `data`, and throws what the platform has refused. */
const throwing = <Table = Throwing>(
  unexplained: (answer: Answer) => Refused,
  take = (answer: Answer): unknown => answer?.data,
): Table =>
  new Proxy(
    {},
    {
      get:
        (_, call: CallName) =>
        async (...query: unknown[]) => {
          const answer = await (httpService[call] as (...query: unknown[]) => Promise<Answer>)(...query)
          const reason = refusal(call, answer as never)
          if (reason !== undefined) throw reason ? new Refused(reason) : unexplained(answer)
          return take(answer)
        },
    },
  ) as Table

/**
 * For what a page shows or goes by: it ends with the platform's reason when that has refused, so nobody takes a refusal
 * for an empty list.
 *
 *     const countries = (await read.getCountryList({})) ?? []
 */
export const read = throwing((answer) => (isOutOfOrder(answer) ? new Refused('') : new Missing()))

const unexplainedWrite = () => new Refused(getLan('services.operateError'))

/**
 * For what changes something: whatever comes after it holds only if the platform has done it. `useSubmit` tells the reason.
 *
 *     await write.cancelBill(bill)
 *     modal.showToast(getLan('common_button.operateSuccessfully'))
 */
export const write = throwing(unexplainedWrite)

/** As `write`, where people are told in the platform's own words that it is done: gives these, or ''. */
export const writeForMessage = throwing<Telling>(unexplainedWrite, (answer) => textOf(answer))
