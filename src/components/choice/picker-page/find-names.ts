import { shallowRef, type Ref } from 'vue'
import { whenIdle } from '@/platform/idle'

/** A name as it sounds: where each syllable begins, so that "jing" finds 北京 and "ei" doesn't. */
interface Sound {
  full: string
  starts: number[]
  initials: string
}

const sounds = new Map<string, Sound>()
/** Grows when more names can be found by their sound. */
const learnt = shallowRef(0)
const SLICE = 6

/** Departments and buildings have numbers. */
const hasLatin = (text: string): boolean => /^[a-z\d]+$/.test(text)
const asTyped = (keyword: string): string => keyword.toLowerCase().replace(/[\s']/g, '')

/** Whether a name has the keyword in it: as it is written, by its pinyin or by its initials. */
export function hasKeyword(name: string, keyword: string): boolean {
  if (name.includes(keyword)) return true
  const typed = asTyped(keyword)
  if (!hasLatin(typed)) return false
  const sound = sounds.get(name)
  if (!sound) return name.toLowerCase().includes(typed)
  const { full, starts, initials } = sound
  return initials.includes(typed) || starts.some((start) => full.startsWith(typed, start))
}

/** Whether a name that has the keyword begins with it. */
export function beginsWith(name: string, keyword: string): boolean {
  const typed = asTyped(keyword)
  const { full = name.toLowerCase(), initials = '' } = sounds.get(name) ?? {}
  return name.startsWith(keyword) || full.startsWith(typed) || initials.startsWith(typed)
}

/**
 * The rows whose names have the keyword. A list doesn't wait for its pinyin: that is learnt while the phone is idle, and
 * what is found grows with it.
 */
export function findByName<Row>(
  rows: readonly Row[],
  keyword: string,
  nameOf: (row: Row) => string,
): readonly Row[] {
  void (learnt as Ref<number>).value
  return keyword ? rows.filter((row) => hasKeyword(nameOf(row), keyword)) : rows
}

/** Learns how names sound, a few milliseconds at a time. */
export async function learnSounds(names: readonly string[]): Promise<void> {
  const unknown = names.filter((name) => !sounds.has(name))
  if (!unknown.length) return
  await new Promise<void>((resolve) => whenIdle(resolve))
  const { pinyin } = await import('pinyin-pro')
  for (let at = 0; at < unknown.length;) {
    const until = performance.now() + SLICE
    for (; at < unknown.length && performance.now() < until; at++) {
      const syllables = pinyin(unknown[at]!, { toneType: 'none', type: 'array', v: true })
        .map((syllable) => syllable.toLowerCase().trim())
        .filter(Boolean)
      let length = 0
      const starts = syllables.map((syllable) => (length += syllable.length) - syllable.length)
      const initials = syllables.map(([first]) => first).join('')
      sounds.set(unknown[at]!, { full: syllables.join(''), starts, initials })
    }
    await new Promise((resolve) => setTimeout(resolve))
  }
  learnt.value++
}
