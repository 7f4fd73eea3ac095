import { body, calls, envelope } from '../calls'
import { hasCode, inData, isOne } from '../verdicts'

/** Feedback to the service staff, and the message board. */
export const feedbackService = calls('/travel/', {
  getOpinionFeedbackList: body([], 'opinionFeedback/getOpinionFeedbackList'),
  submitOpinion: body([], { path: 'opinionFeedback/submitOpinion', isDone: inData(hasCode(200)) }),
  getOpinionId: body([], 'opinionFeedback/findByOpinionId'),
  getLeaveWordAll: body({}, 'information/getMessageBoardList'),
  getLeaveWordPerson: body({}, 'information/getMessageBoardList'),
  submitLeaveWord: envelope('information/submitMessageBoard'),
  deleteLeaveWord: body({}, { path: 'information/deleteByMessageBoardId', isDone: isOne }),
  getLeaveWordDetail: body([], 'information/findByMessageBoardId'),
})
