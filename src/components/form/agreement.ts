import { looseEqual } from '@/utils/commonUtil'

/**
 * A fee may rise while a form, or its last question, stands open. Answers a function that asks as often as the terms aren't
 * those of the last yes: call it before anything is sent, and again after whatever takes its time. `read`: what the person
 * has read on the form already. Once somebody has agreed, a platform that can't say holds nobody up.
 */
export function agreementTo<Terms>(
  now: () => Terms | Promise<Terms>,
  ask: (terms: Terms, isChanged: boolean) => Promise<boolean>,
  read?: Terms,
): () => Promise<boolean> {
  let agreed = read
  let isAsked = read !== undefined
  return async () => {
    for (;;) {
      const terms = isAsked ? await readAgain(now) : await now()
      if (isAsked && (terms === undefined || looseEqual(terms, agreed))) return true
      if (!(await ask(terms as Terms, isAsked))) return false
      agreed = terms
      isAsked = true
    }
  }
}

async function readAgain<Terms>(now: () => Terms | Promise<Terms>): Promise<Terms | undefined> {
  try {
    return await now()
  } catch {
    return undefined
  }
}
