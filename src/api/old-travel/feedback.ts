/*
 * Builds the calls under '/travel/' for opinions sent to the service staff and for the message
 * board. Both lists of the board go to one path, and only the `status` in their query types, 1 or
 * -1, tells them apart. An opinion's success is tested with `hasCode(200)` wrapped in `inData`, a
 * board message's with the same test unwrapped, so the two can't be exchanged.
 */
import { body, calls, envelope, noRows } from '../calls'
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

/**
 * Deleting a board message and reading its pictures both take this query, so a change here alters
 * both requests.
 */
type OfMessage = { messageId: Id }

/** Feedback to the service staff, and the message board. */
export const feedbackService = calls('/travel/', {
  getOpinionFeedbackList: body<FeedbackPart & { category: 0 }, Opinions>([], {
    path: 'opinionFeedback/getOpinionFeedbackList',
    nothing: noRows,
  }),
  submitOpinion: body<OpinionEntry, OpinionVerdict>([], {
    path: 'opinionFeedback/submitOpinion',
    isDone: inData(hasCode(200)),
  }),
  getOpinionId: body<{ opinionId: Id }, OpinionPicture[]>([], {
    path: 'opinionFeedback/findByOpinionId',
    nothing: [],
  }),
  getLeaveWordAll: body<FeedbackPart & { status: 1 }, Page<LeaveWord>>(
    {},
    { path: 'information/getMessageBoardList', nothing: noRows },
  ),
  getLeaveWordPerson: body<FeedbackPart & { status: -1 }, Page<LeaveWord>>(
    {},
    { path: 'information/getMessageBoardList', nothing: noRows },
  ),
  submitLeaveWord: envelope<LeaveWordEntry>({ path: 'information/submitMessageBoard', isDone: hasCode(200) }),
  deleteLeaveWord: body<OfMessage, Id>({}, { path: 'information/deleteByMessageBoardId', isDone: saysOne }),
  getLeaveWordDetail: body<OfMessage, LeaveWordPicture[]>([], {
    path: 'information/findByMessageBoardId',
    nothing: [],
  }),
})
