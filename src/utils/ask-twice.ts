import { ask, type Asked } from './asked'
import { discreetly } from './retry-once'

/**
 * Asks aside, and once more where the answer was lost. Whoever decides by it (`known`) shares the second question: with
 * `retryOnce` inside `ask`, they might wait for four.
 */
export function askTwice<Data>(question: () => Promise<Data>): Asked<Data> {
  const asked = ask(question)
  void discreetly(() => asked.known()).catch(() => {})
  return asked
}
