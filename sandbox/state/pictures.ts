import { randomInt } from 'node:crypto'
import { memory, type Platform } from './platform.ts'

const LIFETIME = 3 * 60_000
const TRIES = 5

interface Picture {
  code: string
  drawnAt: number
  wrongTries: number
}

/** Codes that a person reads off a picture. A picture belongs to a browser, or to the number it was asked with. */
const picturesOf = memory(() => new Map<string, Picture>())

export function newPictureCode(platform: Platform, owner: string): string {
  const code = String(randomInt(1000, 10_000))
  picturesOf(platform).set(owner, { code, drawnAt: Date.now(), wrongTries: 0 })
  platform.log(`picture code: ${code}`)
  return code
}

/** Each picture is good for one try. */
export function passesPicture(platform: Platform, owner: string, typed: string): boolean {
  const picture = picturesOf(platform).get(owner)
  picturesOf(platform).delete(owner)
  return picture?.code === typed && Date.now() - picture.drawnAt < LIFETIME
}

/** A form that goes on showing its picture has a few tries, and may use it for another SMS. */
export function readsPicture(platform: Platform, owner: string, typed: string): boolean {
  const picture = picturesOf(platform).get(owner)
  if (!picture || Date.now() - picture.drawnAt > LIFETIME) return false
  if (picture.code === typed) return true
  if (++picture.wrongTries >= TRIES) picturesOf(platform).delete(owner)
  return false
}

export const latestPictureCode = (platform: Platform): string | undefined =>
  [...picturesOf(platform).values()].toSorted((a, b) => b.drawnAt - a.drawnAt)[0]?.code
