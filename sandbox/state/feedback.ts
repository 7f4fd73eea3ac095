/*
 * Stores opinions, board messages and their pictures per platform. addOpinion and addWord fill in
 * defaults, put the entry at the front of its list and pass its id to keepPictures. Pictures of
 * both kinds share one map, keyed by entry id, and picturesOf reads them back.
 */
import { stamp } from './clock.ts'
import type { Person } from './people.ts'
import { memory, newId, type Platform } from './platform.ts'

/** What people write to the service staff. */
export interface Opinion {
  id: string
  cid: string
  userId: string
  category: string
  title: string
  content: string
  createDate: string
  beCity?: string
  address?: string
  contacts?: string
  phoneNumber?: string
  /** The answer. */
  fdContent?: string
  fdDate?: string
}

/** Of the message board: public once it has been reviewed. */
export interface LeaveWord {
  id: string
  cid: string
  userId: string
  userCnName: string
  title: string
  content: string
  createDate: string
  startTime: string
  status: '0' | '1' | '2'
  fdUserName?: string
  fdContent?: string
  fdDate?: string
}

interface Picture {
  id: string
  url: string
  /** 1: belongs to the answer. */
  isFd: 0 | 1
}

/** Both lists begin with the newest. Pictures are kept by the entry that they belong to. */
export const feedbackOf = memory(() => ({
  opinions: [] as Opinion[],
  words: [] as LeaveWord[],
  pictures: new Map<string, Picture[]>(),
}))

export type NewOpinion = Partial<Opinion> & Pick<Opinion, 'cid' | 'userId' | 'title' | 'content'>

export function addOpinion(platform: Platform, given: NewOpinion, pictures: string[] = []): Opinion {
  // What is given comes last and so replaces the defaults, even the id; a key present but
  // undefined would blank its default.
  const opinion = { id: newId(platform), category: '7', createDate: stamp(), ...given }
  feedbackOf(platform).opinions.unshift(opinion)
  keepPictures(platform, opinion.id, pictures)
  return opinion
}

export function addWord(
  platform: Platform,
  { userId, userCnName }: Person,
  given: Partial<LeaveWord>,
  pictures: string[] = [],
): LeaveWord {
  // Settled before the entry is built, so that startTime falls back to the same moment as
  // createDate.
  const createDate = given.createDate ?? stamp()
  // The given fields override the defaults above them, but author and creation date follow the
  // spread, so a userId in the given fields can't replace that of the person.
  const word: LeaveWord = {
    id: newId(platform),
    cid: '1001',
    title: '留言内容',
    content: '',
    startTime: createDate,
    status: '0',
    ...given,
    userId,
    userCnName,
    createDate,
  }
  feedbackOf(platform).words.unshift(word)
  keepPictures(platform, word.id, pictures)
  return word
}

export function keepPictures(
  platform: Platform,
  id: string,
  urls: string[],
  isFd: Picture['isFd'] = 0,
): void {
  const { pictures } = feedbackOf(platform)
  const added = urls.map((url) => ({ id: newId(platform), url, isFd }))
  // Adds to earlier pictures instead of replacing them, so an answer's pictures can join those of
  // the question. A new array is stored; one fetched before doesn't grow.
  pictures.set(id, [...(pictures.get(id) ?? []), ...added])
}

/**
 * An entry without pictures yields an empty list, which isn't stored in the map.
 */
export const picturesOf = (platform: Platform, id: string): Picture[] =>
  feedbackOf(platform).pictures.get(id) ?? []
