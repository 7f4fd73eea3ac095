import { watch } from 'vue'
import { filterSensitiveWord } from '@/utils/sensitivewordfilter'

/** Tells after each change whether the text holds a banned word. While nobody knows the words, none is banned. */
export function watchBannedWords(read: () => string | undefined, tell: (isBanned: boolean) => void): void {
  watch(read, async (text) => {
    const { flag } = await filterSensitiveWord(text).catch(() => ({ flag: false }))
    // What has been typed since has its own answer.
    if (text === read()) tell(flag)
  })
}
