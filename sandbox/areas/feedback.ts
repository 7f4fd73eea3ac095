/*
 * Takes in opinions, which go to the staff, and words for the message board, and lets the staff
 * answer both. The two lists are kept in feedbackOf, while pictures are fetched separately by the
 * id of their entry. Text and pictures are checked by objectionTo before anything is added.
 * Colleagues see a word only in the public state, which the staff route can give it; its writer
 * sees it in any state.
 */
import {
  asks,
  asksAs,
  checkShape,
  envelope,
  File,
  needs,
  numberedPage,
  page,
  refused,
  type Area,
  type Member,
} from '../area.ts'
import * as shapes from '../shapes/feedback.ts'
import { stamp } from '../state/clock.ts'
import { addOpinion, addWord, feedbackOf, keepPictures, picturesOf } from '../state/feedback.ts'

const MOST_PICTURES = 6
/**
 * Anything but a list counts as no pictures, so it raises no objection.
 */
const picturesIn = ({ pictureData }: Record<string, unknown>): string[] =>
  Array.isArray(pictureData) ? pictureData.map(String) : []

/** Why the staff can't work with it. */
function objectionTo(entry: Record<string, unknown>, longest: number): string | undefined {
  const pictures = picturesIn(entry)
  const content = String(entry.content).trim()
  // The length is taken after trimming: with a limit of 250, spaces around 250 characters do no
  // harm, while blanks alone count as empty.
  if (!content || content.length > longest) return `内容应为1至${longest}字`
  // Six pictures pass and a seventh is refused. Each must carry its image inside the text as a
  // data URL; a link to a picture elsewhere is not accepted.
  if (pictures.length > MOST_PICTURES || !pictures.every((url) => url.startsWith('data:image/')))
    return '图片格式有误'
  return undefined
}

const HOTEL_REPORT = '9'
const HOTEL_COMPLAINT = '99'
/** What is said of a hotel beside the text, by the kind of opinion. */
function hotelIn(entry: Record<string, unknown>) {
  const isReport = entry.category === HOTEL_REPORT
  // A report must fit both shapes, a complaint only the one for hotels, and other categories are
  // not checked. The results are unused: the calls matter only for what checkShape does with a
  // misfit.
  if (isReport || entry.category === HOTEL_COMPLAINT) checkShape(entry, shapes.ofHotel)
  if (isReport) checkShape(entry, shapes.contact)
  // A missing field becomes an empty text, so the four fields are there for every category.
  const of = (field: string) => String(entry[field] ?? '')
  return {
    beCity: of('beCity'),
    address: of('address'),
    contacts: of('contacts'),
    phoneNumber: of('phoneNumber'),
  }
}

const PUBLIC = '1'

/** What people write to the service staff, in private or on the message board. */
export const feedback: Area = {
  members: {
    '/travel/opinionFeedback/submitOpinion': needs(
      shapes.signed,
      asksAs('userId', ['cid', 'category', 'title', 'content'], (entry, { platform }) => {
        const objection = objectionTo(entry, 250)
        if (objection) return { code: 500, message: objection }
        const { cid, userId, category, title, content } = entry
        // The arguments are evaluated first, so if the checks in hotelIn throw, no opinion has
        // been added yet.
        addOpinion(platform, { cid, userId, category, title, content, ...hotelIn(entry) }, picturesIn(entry))
        return { code: 200, message: '' }
      }),
    ),
    '/travel/opinionFeedback/getOpinionFeedbackList': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize'],
      ({ cid, userId, ...part }, { platform }) =>
        page(
          feedbackOf(platform).opinions.filter((one) => one.userId === userId && one.cid === cid),
          part,
        ),
    ),
    '/travel/opinionFeedback/findByOpinionId': asks(['opinionId'], ({ opinionId }, member: Member) => {
      const { opinions } = feedbackOf(member.platform)
      // Pictures are handed out only to the opinion's writer. For others, and for an unknown id,
      // the list is empty.
      const isOwn = opinions.some(({ id, userId }) => id === opinionId && userId === member.user.userId)
      return isOwn ? picturesOf(member.platform, opinionId).map(({ id, url }) => ({ id, url })) : []
    }),

    '/travel/information/submitMessageBoard': needs(
      shapes.signed,
      asksAs('userId', ['cid', 'title', 'content'], (entry, { platform, user }) => {
        const objection = objectionTo(entry, 250)
        if (objection) return refused(objection)
        const { cid, title, content } = entry
        addWord(platform, user, { cid, title, content }, picturesIn(entry))
        return envelope(null, '200')
      }),
    ),
    /** -1 asks for one's own in every state. */
    '/travel/information/getMessageBoardList': asks(
      ['cid', 'status', 'pageNum', 'pageSize'],
      ({ cid, status, ...part }, { platform, user }: Member) => {
        // Any status but -1 gives the company's public words, even if the request names another
        // state.
        const words = feedbackOf(platform).words.filter(
          (word) =>
            word.cid === cid && (status === '-1' ? word.userId === user.userId : word.status === PUBLIC),
        )
        return numberedPage(words, part)
      },
    ),
    '/travel/information/findByMessageBoardId': asks(['messageId'], ({ messageId }, member: Member) => {
      const word = feedbackOf(member.platform).words.find(({ id }) => id === messageId)
      // An unknown id leaves word undefined; both comparisons then fail and the list is empty.
      const isTheirs = word?.userId === member.user.userId || word?.status === PUBLIC
      return isTheirs
        ? picturesOf(member.platform, messageId).map(({ id, url, isFd }) => ({ resId: id, url, isFd }))
        : []
    }),
    '/travel/information/deleteByMessageBoardId': asks(['messageId'], ({ messageId }, member: Member) => {
      const kept = feedbackOf(member.platform)
      const word = kept.words.find(({ id }) => id === messageId)
      // Returns the number of words deleted: 0 if the word is unknown or somebody else's.
      if (word?.userId !== member.user.userId) return 0
      // The filtered list is a new array, so it must be assigned on the shared object. Changing a
      // local variable would leave the word on the board.
      kept.words = kept.words.filter((one) => one !== word)
      return 1
    }),
  },
  everyone: {
    /** The staff at work: they answer all feedback, and review what stands on the message board. */
    '/sandbox/feedback'(text: string, { platform }) {
      // With an empty body nothing is changed and the answer shows the feedback as it stands.
      const {
        answer,
        review,
        pictures = [],
      } = JSON.parse(text || '{}') as {
        answer?: string
        review?: '1' | '2'
        pictures?: string[]
      }
      const { opinions, words } = feedbackOf(platform)
      const fdDate = stamp()
      // Every opinion gets this answer, including those answered before, whose earlier text and
      // time are replaced.
      if (answer) for (const opinion of opinions) Object.assign(opinion, { fdContent: answer, fdDate })
      // Without a review no word is touched, even if an answer is sent. Only words in state '0'
      // are reviewed, so an earlier decision stands: '1' makes a word public, and '2' leaves it
      // visible to its writer alone.
      for (const word of words.filter(({ status }) => status === '0' && review)) {
        word.status = review!
        if (answer) Object.assign(word, { fdUserName: 'kefu03', fdContent: answer, fdDate })
        keepPictures(platform, word.id, pictures, 1)
      }
      return new File('application/json', JSON.stringify({ opinions, words }))
    },
  },
}
