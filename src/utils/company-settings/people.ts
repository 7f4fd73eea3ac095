import { asText, ifSet, isOne, isTrue } from '../settings'

// The login
/** Set to anything: virtual business people are kept out … */
export const virtualPeopleAreGoverned = ['VIRTUAL_BUSINESS_PERMISSIONS', Boolean, 'management'] as const
/** … where this is 1. */
export const virtualPeopleAreBarred = ['BUSINESS_PERMISSIONS', isOne, 'management'] as const
/** People without a phone or an identity number are asked for it. */
export const numbersAreAsked = ['PHONEID_CHECK_CONTROL', isTrue, 'management'] as const

// Words that nobody may use in a free text
/** Undefined: the answer leaves them as they were. */
export const wordsAreBanned = ['SENSITIVE_WORD_CONTROL', ifSet(isTrue)] as const
/** By commas. A company that has lifted its ban leaves the value empty. */
export const bannedWords = ['ENSITIVE_WORDS', ifSet((value) => value.split(',').filter(Boolean))] as const
/** 1: a field that has one shows which. */
export const bannedWordsAreShown = ['SELECT_SHOW_RULE', isOne, 'travel'] as const

// The assistant
export const assistant = ['IS_OPEN_AI', isTrue, 'travel'] as const
/** Where it answers. Holds for all companies. */
export const assistantServer = ['TMC_INTERNET_URL', asText, 'platform'] as const
