import { settings } from '../settings.ts'
import { md5 } from './ciphers.ts'

/** The scrambling behind the two further signatures that a client adds when the platform asks for them. */
const WIDTH = 6
const sorted = settings.signKeyWord.split('').toSorted()
/** A letter that the key word holds twice counts with its last place. */
const order = settings.signKeyWord.split('').map((letter) => sorted.lastIndexOf(letter))

/** Every row was rearranged twice, and then the columns were read one after the other. */
function unscramble(text: string): string {
  const end = text.lastIndexOf('@')
  const length = Number(text.slice(end + 1))
  const grid = text.slice(0, end)
  const rows = grid.length / WIDTH
  if (end < 0 || !Number.isInteger(length) || rows !== Math.ceil(length / WIDTH))
    throw new Error('not scrambled')
  const plain = Array.from<string>({ length: grid.length })
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < WIDTH; column++) {
      plain[row * WIDTH + order[order[column]!]!] = grid[column * rows + row]!
    }
  }
  return plain.join('').slice(0, length)
}

const LONGEST_SCRAMBLED = 10_000
const LONGEST_SIGNED = 5_000

const isScrambled = (text: string): boolean => /@\d+$/.test(text) && text.length <= LONGEST_SCRAMBLED + 12

/** Checks the signature over method and parameters, and gives back the body that was scrambled. */
export function openSignedParameter(az: string, method: string, param: string | undefined): string {
  const signed = `${method}${param === undefined ? '' : `param=${param}`}`
  if (md5(signed.slice(0, LONGEST_SIGNED).replace(/[\r\n]/g, '')) !== az) throw new Error('AZ does not fit')
  return param === undefined ? '' : isScrambled(param) ? unscramble(param) : param
}

/** The signature that makes each request the only one of its kind; gives back its time. */
export function readUniqueMark(cm: string): number {
  const [digest, scrambled] = [cm.slice(0, 32), cm.slice(33)]
  if (cm[32] !== '-' || md5(scrambled) !== digest) throw new Error('CM does not fit')
  const [random, time] = unscramble(scrambled).split(',')
  if (!/^\d{6}$/.test(random ?? '') || !/^\d+$/.test(time ?? '')) throw new Error('CM does not fit')
  return Number(time)
}
