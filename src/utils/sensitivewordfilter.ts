import { loginContext } from '@/session'
import { isNullOrUndefined } from './commonUtil'
import { bannedWords, wordsAreBanned } from '@/utils/company-settings/people'
import { readSettings } from './settings'

/** Finds words that the organisation has banned from free texts. */

/** The words as a tree of their characters: checking a text costs the same for ten words and for ten thousand. */
interface Branch {
  endsWord: boolean
  next: Map<string, Branch>
}

interface Rules {
  cid: string
  isOn: boolean
  /** None until the platform has told them. */
  words: string[] | undefined
  tree: Branch
  checks: number
  /** What checks wait for. */
  reload?: Promise<unknown>
}

const RELOAD_AFTER = 200
let latest = rulesOf('')

/** Each organisation has its own; an answer that arrives after a change of organisation goes to the old ones. */
function currentRules(): Rules {
  const cid = loginContext().loginOrgId
  if (latest.cid !== cid) latest = rulesOf(cid)
  return latest
}

function rulesOf(cid: string): Rules {
  return { cid, isOn: false, words: undefined, tree: treeOf([]), checks: 0 }
}

/** Searches letters, digits and Chinese characters only, so that a blank inside a word doesn't hide it. */
export async function filterSensitiveWord(text?: string): Promise<{ flag: boolean; sensitiveWord: string }> {
  const rules = currentRules()
  await (rules.checks % RELOAD_AFTER === 0 ? reload(rules) : rules.reload)
  rules.checks++
  if (!rules.isOn || isNullOrUndefined(text)) return { flag: false, sensitiveWord: '' }
  const sensitiveWord = findWord(rules.tree, text.replace(/[^\u4E00-\u9FA5\dA-Za-z]/g, ''))
  return { flag: sensitiveWord !== '', sensitiveWord }
}

/** Forms call it when they open, and don't wait for it: the check at their end does, and asks again where the answer was lost. */
export function initSensitiveWord(): void {
  reload(currentRules()).catch(() => undefined)
}

const reload = (rules: Rules): Promise<unknown> =>
  (rules.reload ??= load(rules).finally(() => (rules.reload = undefined)))

/** For showing the rules to a person. */
export const loadSensitiveWords = (): Promise<string[]> => load(currentRules())

/** A company that has lifted its ban leaves the value empty. */
const table = {
  isOn: wordsAreBanned,
  words: bannedWords,
} as const

/** Words once known still serve while the platform can't be reached. */
async function load(rules: Rules): Promise<string[]> {
  try {
    // What an answer leaves out stays as it was.
    const { isOn = rules.isOn, words = rules.words ?? [] } = await readSettings(table, { cid: rules.cid })
    Object.assign(rules, { isOn, words, tree: treeOf(words) })
  } catch (error) {
    if (!rules.words) throw error
  }
  return rules.words ?? []
}

function treeOf(list: string[]): Branch {
  const root: Branch = { endsWord: false, next: new Map() }
  for (const word of list) {
    let branch = root
    for (const character of word) {
      const next = branch.next.get(character) ?? { endsWord: false, next: new Map() }
      branch.next.set(character, next)
      branch = next
    }
    branch.endsWord = true
  }
  return root
}

/** The first one in the text and, where several begin there, the longest. */
function findWord(tree: Branch, text: string): string {
  for (let start = 0; start < text.length; start++) {
    let end = start
    let branch: Branch | undefined = tree
    for (let at = start; (branch = branch.next.get(text[at] ?? '')); at++) {
      if (branch.endsWord) end = at + 1
    }
    if (end > start) return text.slice(start, end)
  }
  return ''
}
