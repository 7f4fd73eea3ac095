import { timestamp } from '@/platform/clock'
import { isNullOrUndefined } from './commonUtil'

/**
 * The answer to a question stays good for a while: asked again, it is there at once. A failed question is forgotten, and so is
 * one without an answer: what isn't known yet may be known the next time.
 */
export function remember<Question extends (string | number | boolean)[], Answer>(
  ask: (...question: Question) => Promise<Answer>,
  milliseconds: number,
): (...question: Question) => Promise<Answer> {
  const known = new Map<string, { at: number; answer: Promise<Answer> }>()
  return (...question) => {
    const key = question.join('\n')
    const earlier = known.get(key)
    if (earlier && timestamp() - earlier.at < milliseconds) return earlier.answer
    const answer = ask(...question)
    known.set(key, { at: timestamp(), answer })
    const forget = () => void known.delete(key)
    answer.then((said) => isNullOrUndefined(said) && forget(), forget)
    return answer
  }
}
