/*
 * Issues SMS codes per phone number and checks them, with a limit on sending and on guessing. The
 * newest code is the one that counts, and a right answer leaves it in force until the caller runs
 * useUpSms. Both limits live in the phone's entry, so a new code clears neither wrong tries nor a
 * lock.
 */
import { HOUR } from './clock.ts'
import { randomInt } from 'node:crypto'
import { memory, type Platform } from './platform.ts'

const LIFETIME = 5 * 60_000
const LOCK = 10 * 60_000
const WRONG_TRIES = 5
const PER_HOUR = 10

interface Message {
  mobilePhone: string
  code: string
  sentAt: number
}

interface Phone {
  messages: Message[]
  wrong: number
  lockedUntil: number
}

const phonesOf = memory(() => new Map<string, Phone>())

/**
 * Stores a new entry at once, so that what callers change in it lasts.
 */
function phoneOf(platform: Platform, mobilePhone: string): Phone {
  const phones = phonesOf(platform)
  const known = phones.get(mobilePhone) ?? { messages: [], wrong: 0, lockedUntil: 0 }
  phones.set(mobilePhone, known)
  return known
}

/** Says no when one number asks too often. */
export function sendSms(platform: Platform, mobilePhone: string): boolean {
  const { messages } = phoneOf(platform, mobilePhone)
  const now = Date.now()
  // The hour slides with the clock, and a refused request isn't stored, so asking again doesn't
  // prolong the wait.
  if (messages.filter(({ sentAt }) => now - sentAt < HOUR).length >= PER_HOUR) return false
  const message = { mobilePhone, code: String(randomInt(100_000, 1_000_000)), sentAt: now }
  messages.push(message)
  platform.log(`SMS to ${mobilePhone}: 验证码 ${message.code}`)
  return true
}

type SmsVerdict = 'right' | 'wrong' | 'late' | 'locked'

/** A right code stays good until a login has used it up. */
export function checkSms(platform: Platform, mobilePhone: string, code: string): SmsVerdict {
  const phone = phoneOf(platform, mobilePhone)
  const now = Date.now()
  if (phone.lockedUntil > now) return 'locked'
  const latest = phone.messages.at(-1)
  if (latest && latest.code === code) {
    // A late code neither adds a wrong try nor clears earlier ones.
    if (now - latest.sentAt > LIFETIME) return 'late'
    phone.wrong = 0
    return 'right'
  }
  // The fifth wrong try still answers "wrong" but starts the lock; for ten minutes even the right
  // code then gets "locked".
  if (++phone.wrong >= WRONG_TRIES) Object.assign(phone, { wrong: 0, lockedUntil: now + LOCK })
  return 'wrong'
}

export function useUpSms(platform: Platform, mobilePhone: string): void {
  for (const message of phoneOf(platform, mobilePhone).messages) message.code = ''
}

/** What arrived on all phones, the latest first. */
export const smsInbox = (platform: Platform): Message[] =>
  [...phonesOf(platform).values()].flatMap(({ messages }) => messages).toSorted((a, b) => b.sentAt - a.sentAt)
