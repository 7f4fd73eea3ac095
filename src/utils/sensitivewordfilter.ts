import httpService from '@/api'
import { codeIs } from '@/api/result'
import { forgetOnLogout, loginContext } from '@/session'
import { isNullOrUndefined } from './commonUtil'

/** Finds words that the organisation has banned from free texts. */

/** The words as a tree of their characters: checking a text costs the same for ten words and for ten thousand. */
interface Branch {
  endsWord: boolean
  next: Map<string, Branch>
}

const RELOAD_AFTER = 200
let checks = 0
let isOn = false
let words: string[] = []
let tree = treeOf([])

// The next user may belong to another organisation.
forgetOnLogout(() => (checks = 0))

/** Searches letters, digits and Chinese characters only, so that a blank inside a word doesn't hide it. */
export async function filterSensitiveWord(text?: string): Promise<{ flag: boolean; sensitiveWord: string }> {
  if (checks === 0 || checks === RELOAD_AFTER) {
    await initSensitiveWord()
    checks = 1
  } else {
    checks++
  }
  const sensitiveWord =
    !isOn || isNullOrUndefined(text) ? '' : findWord(text.replace(/[^\u4E00-\u9FA5\dA-Za-z]/g, ''))
  return { flag: sensitiveWord !== '', sensitiveWord }
}

/** Forms call it when they open. */
export async function initSensitiveWord(): Promise<void> {
  tree = treeOf(await loadSensitiveWords())
}

/** Also for showing the rules to a person. */
export async function loadSensitiveWords(): Promise<string[]> {
  const result = await httpService.getSystemParameters({
    cid: loginContext().loginOrgId,
    paramNameList: ['SENSITIVE_WORD_CONTROL', 'ENSITIVE_WORDS'],
  })
  for (const { paramName, paramValue } of (codeIs(result, 0) && result.data) || []) {
    if (paramName === 'SENSITIVE_WORD_CONTROL') isOn = paramValue === 'true'
    if (paramName === 'ENSITIVE_WORDS') words = (paramValue ?? '').split(',').filter(Boolean)
  }
  return words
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
function findWord(text: string): string {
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
