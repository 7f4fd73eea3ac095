import { read, write } from '@/api/read'
import type { LeaveWordEntry, OpinionEntry } from '@/api/records/feedback'
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import type { Attachment } from '@/components/attachment/attachment'
import type { Refusal } from '@/components/form/checks'
import { findMissing, type FormRow } from '@/components/form/rows'
import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import type { Address } from '@/platform/routes'
import { loginContext } from '@/session'
import { added, formSender } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'
import { readAllOwnWords } from './leave-words'

export interface OpinionForm {
  content: string
  hotelName: string
  beCity: string
  address: string
  contacts: string
  phoneNumber: string
  pictures: readonly Attachment[]
}

export const newOpinion = (): OpinionForm => ({
  content: '',
  hotelName: '',
  beCity: '',
  address: '',
  contacts: '',
  phoneNumber: '',
  pictures: [],
})

type Entry = LeaveWordEntry & Partial<OpinionEntry>

/** Where it goes: to the service staff, or on the message board for everybody. */
export interface Channel {
  /** What it is called there, and where its writer finds it. */
  name: string
  list: Address
  picturesLabel: () => string
  sending: () => string
  sent: () => string
  /** So long the person reads how it went, before the page below is back. */
  pause: number
  write: (entry: Entry) => Promise<unknown>
  /** All that has been sent before. */
  readSent: () => Promise<readonly { id: Id; content?: string }[]>
  /** Tells the pages that show it. */
  done?: () => void
}

export const toStaff: Channel = {
  name: '反馈',
  list: '/src/pages/package-feedback/feedback-list/feedback-list',
  picturesLabel: () => getLan('operate_gather.attachmentLabel'),
  sending: () => getLan('operate_gather.submitting'),
  sent: () => getLan('operate_gather.submitSuccess'),
  pause: 2000,
  write: (entry) => write.submitOpinion({ category: '', ...entry }),
  readSent: () => wholeList(({ offset, size }) => readOpinions(offset, size)),
}

export const toBoard: Channel = {
  name: '留言',
  list: '/src/pages/package-feedback/leave-word-list/leave-word-list?isOwn=true',
  picturesLabel: () => getLan('leaveWord.attachmentLabel'),
  sending: () => getLan('leaveWord.submitting'),
  sent: () => getLan('leaveWord.submitSuccess'),
  pause: 0,
  write: (entry) => write.submitLeaveWord(entry),
  readSent: readAllOwnWords,
  done: () => emit('refreshLeaveWords'),
}

/** In what the forms differ by which people write to others. */
export interface OpinionKind {
  channel: Channel
  title: string
  /** What the text is about, or what it is called. */
  heading: string
  isHeadingRequired?: boolean
  rows: readonly FormRow<OpinionForm>[]
  placeholder: string
  longest: number
  /** What a person is told who writes nothing. */
  missing: string
  notice?: string
  submit: string
  /** What is sent beside the text and its pictures. */
  about: (form: OpinionForm) => { title: string } & Partial<OpinionEntry>
}

export const objectionTo = ({ missing, rows }: OpinionKind, form: OpinionForm): Refusal | undefined =>
  form.content.trim() ? findMissing(rows, form) : { text: missing, field: 'content' }

const self = () => ({ cid: loginContext().loginOrgId, userId: loginContext().userId })

/** The profile may not be there yet, or not at all; the login knows enough. */
function writer(user: User | undefined) {
  const { userCnName, mobilePhone } = loginContext()
  return {
    ...self(),
    userCnName: user?.userCnName ?? userCnName,
    userPhoneNumber: user?.mobilePhone ?? mobilePhone,
  }
}

export const readOpinions = async (offset: number, size: number) =>
  read.getOpinionFeedbackList({ ...self(), pageNum: offset, pageSize: size, category: 0 })

/** Sends it once, whatever becomes of the answers; what is worded otherwise is another one. */
export function sendingOpinion({ about, channel }: OpinionKind) {
  const { name, list } = channel
  const send = formSender<object, unknown>({ name, list, busy: channel.sending(), mayFollow: () => true })

  return (form: OpinionForm, user: User | undefined) => {
    const { content } = form
    const typed = { ...about(form), content, pictureData: form.pictures.map((file) => file.base64Content) }
    return send(typed, async () => ({
      work: () => channel.write({ ...writer(user), ...typed }),
      arrival: added({
        among: channel.readSent,
        maker: null,
        facts: { content },
        result: () => true,
      }),
    }))
  }
}
