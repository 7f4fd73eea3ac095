import { body, calls, envelope } from '../calls'

/** Feedback to the service staff, and the message board. */
export const feedbackService = calls('/travel/', {
  getOpinionFeedbackList: body([], 'opinionFeedback/getOpinionFeedbackList'),
  submitOpinion: body([], 'opinionFeedback/submitOpinion'),
  getOpinionId: body([], 'opinionFeedback/findByOpinionId'),
  getLeaveWordAll: body({}, 'information/getMessageBoardList'),
  getLeaveWordPerson: body({}, 'information/getMessageBoardList'),
  submitLeaveWord: envelope('information/submitMessageBoard'),
  deleteLeaveWord: body({}, 'information/deleteByMessageBoardId'),
  getLeaveWordDetail: body([], 'information/findByMessageBoardId'),
})
