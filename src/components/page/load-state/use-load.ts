import { shallowReactive } from 'vue'
import { Missing } from '@/api/refusal'
import { failureText, tellFailedRefresh } from '@/utils/tell-failure'

export interface Load<Data = unknown> {
  state: 'loading' | 'done' | 'error'
  /** What a person is told who finds nothing. */
  reason: string
  /** What was asked for isn't there, or isn't for this person: asking again is no use. */
  isMissing: boolean
  data: Data | undefined
  /** At the opening, for another question, and again after a failure: shows that it loads. */
  start(): Promise<void>
  /** What is shown stays until the new is there; a failure is told. */
  refresh(): Promise<void>
  /** For whoever can't go on without it: waits, tries again after a failure, and rejects with what it failed by. */
  ready(): Promise<Data>
}

/**
 * What a page has to fetch before it can show it. The newest start wins: what an earlier one brings stays out.
 *
 *   const load = useLoad(async () => (await read.getCountryList({})) ?? [])
 *   onLoad(() => checkAccessValid() && load.start())
 *   <LoadState v-slot="{ data }" :load="load"> … </LoadState>
 */
export function useLoad<Data>(fetch: () => Promise<Data>): Load<Data> {
  let newest = 0
  let latest: Promise<void> | undefined
  let failed: unknown
  const load: Load<Data> = shallowReactive({
    state: 'loading',
    reason: '',
    isMissing: false,
    data: undefined,
    start: () => (latest = run(false)),
    refresh: () => (latest = run(load.state === 'done')),
    async ready() {
      await latest
      if (load.state !== 'done') await load.start()
      if (load.state !== 'done') throw failed
      return load.data!
    },
  })

  async function run(isQuiet: boolean): Promise<void> {
    const turn = ++newest
    if (!isQuiet) load.state = 'loading'
    try {
      const data = await fetch()
      if (turn === newest) Object.assign(load, { data, state: 'done' })
    } catch (failure) {
      if (turn !== newest) return
      failed = failure
      if (isQuiet) tellFailedRefresh(failure)
      else
        Object.assign(load, {
          reason: failureText(failure),
          isMissing: failure instanceof Missing,
          state: 'error',
        })
      // A fault of our own is the error hook's.
      if (failure instanceof Error) throw failure
    }
  }
  return load
}
