import { body, calls, envelope } from '../calls'
import type { Id, Page } from '../records/common'
import type {
  FeedbackPart,
  LeaveWord,
  LeaveWordEntry,
  LeaveWordPicture,
  OpinionEntry,
  OpinionPicture,
  Opinions,
  OpinionVerdict,
} from '../records/feedback'
import { hasCode, inData, saysOne } from '../verdicts'

type OfMessage = { messageId: Id }

/** Feedback to the service staff, and the message board. */
export const feedbackService = calls('/travel/', {
  getOpinionFeedbackList: body<FeedbackPart & { category: 0 }, Opinions>(
    [],
    'opinionFeedback/getOpinionFeedbackList',
  ),
  submitOpinion: body<OpinionEntry, OpinionVerdict>([], {
    path: 'opinionFeedback/submitOpinion',
    isDone: inData(hasCode(200)),
  }),
  getOpinionId: body<{ opinionId: Id }, OpinionPicture[]>([], 'opinionFeedback/findByOpinionId'),
  getLeaveWordAll: body<FeedbackPart & { status: 1 }, Page<LeaveWord>>({}, 'information/getMessageBoardList'),
  getLeaveWordPerson: body<FeedbackPart & { status: -1 }, Page<LeaveWord>>(
    {},
    'information/getMessageBoardList',
  ),
  submitLeaveWord: envelope<LeaveWordEntry>('information/submitMessageBoard'),
  deleteLeaveWord: body<OfMessage, Id>({}, { path: 'information/deleteByMessageBoardId', isDone: saysOne }),
  getLeaveWordDetail: body<OfMessage, LeaveWordPicture[]>([], 'information/findByMessageBoardId'),
})
