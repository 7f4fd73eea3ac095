import { shallowRef, type Ref } from 'vue'
import { yieldToMain, whenIdle } from '@/platform/idle'

/** A name as it sounds: where each syllable begins, so that "jing" finds 北京 and "ei" doesn't. */
interface Sound {
  full: string
  starts: number[]
  initials: string
}

const sounds = new Map<string, Sound>()
/** Grows when more names can be found by their sound. */
const learnt = shallowRef(0)
/** So many lists are still being learnt. */
const learning = shallowRef(0)
const SLICE = 6

/** Departments and buildings have numbers. */
const hasLatin = (text: string): boolean => /^[a-z\d]+$/.test(text)

const asTyped = (keyword: string): string => keyword.toLowerCase().replace(/[\s']/g, '')

/**
 * Tells of names whether they begin with the keyword or have it in them: as it is written, by its pinyin or by its
 * initials. A list doesn't wait for its pinyin: that is learnt while the phone is idle, and what is found grows with it.
 */
export function finderOf(keyword: string): (name: string) => 'begins' | 'has' | undefined {
  void (learnt as Ref<number>).value
  const typed = asTyped(keyword)
  const isLatin = hasLatin(typed)
  return (name) => {
    if (name.startsWith(keyword)) return 'begins'
    const sound = isLatin ? sounds.get(name) : undefined
    if (!sound)
      return name.includes(keyword) || (isLatin && name.toLowerCase().includes(typed)) ? 'has' : undefined
    const { full, starts, initials } = sound
    if (full.startsWith(typed) || initials.startsWith(typed)) return 'begins'
    const hasIt = name.includes(keyword) || initials.includes(typed)
    return hasIt || starts.some((start) => full.startsWith(typed, start)) ? 'has' : undefined
  }
}

/** The rows whose names have the keyword, looked for one by one as they are asked for. */
export function* findNames<Row>(
  rows: readonly Row[],
  keyword: string,
  nameOf: (row: Row) => string,
): Iterable<Row> {
  const find = finderOf(keyword)
  for (const row of rows) if (find(nameOf(row))) yield row
}

export const findByName = <Row>(
  rows: readonly Row[],
  keyword: string,
  nameOf: (row: Row) => string,
): readonly Row[] => (keyword ? [...findNames(rows, keyword, nameOf)] : rows)

/** What has no hit by its sound may get one yet. */
export const mayFindMore = (keyword: string): boolean => learning.value > 0 && hasLatin(asTyped(keyword))

/** Learns how names sound, a few milliseconds at a time. */
export async function learnSounds(names: readonly string[]): Promise<void> {
  const unknown = names.filter((name) => !sounds.has(name))
  if (!unknown.length) return
  learning.value++
  await learn(unknown).finally(() => learning.value--)
  learnt.value++
}

/** Places keep sounds that their signs have lost elsewhere, and are looked for by them. */
const localSounds = {
  都: 'dū',
  乐清: 'yuè qīng',
  乐亭: 'lào tíng',
  六合: 'lù hé',
  什邡: 'shí fāng',
  喀什: 'kā shí',
  单县: 'shàn xiàn',
  蔚县: 'yù xiàn',
  歙县: 'shè xiàn',
  洪洞: 'hóng tóng',
  繁峙: 'fán shì',
  解州: 'xiè zhōu',
  筠连: 'jūn lián',
  宕昌: 'tàn chāng',
  泌阳: 'bì yáng',
  召陵: 'shào líng',
  莞城: 'guǎn chéng',
}

async function learn(unknown: readonly string[]): Promise<void> {
  await new Promise<void>((resolve) => whenIdle(resolve))
  const { customPinyin, pinyin } = await import('pinyin-pro')
  customPinyin(localSounds)
  const find = finderOf('a')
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
      // The browser compiles what runs often: so the first key that is typed need not wait for that.
      find(unknown[at]!)
    }
    await yieldToMain()
  }
}
