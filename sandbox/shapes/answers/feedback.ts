import { fields, inOrder, page, type Answers } from './notation.ts'

/** What users tell the travel service: opinions, and words on the message board. */
export const feedback: Answers = {
  '/travel/opinionFeedback/getOpinionFeedbackList': page(
    inOrder(
      fields('id title category content createDate fdContent fdDate beCity address contacts phoneNumber'),
    ),
  ),
  '/travel/opinionFeedback/findByOpinionId': fields('id url'),
  '/travel/opinionFeedback/submitOpinion': fields('code message'),

  '/travel/information/getMessageBoardList': page(
    fields('id userId userCnName createDate startTime content status fdUserName fdContent fdDate'),
  ),
  '/travel/information/findByMessageBoardId': fields('isFd resId url'),
  '/travel/information/submitMessageBoard': fields('code message'),
  // Exactly the number 1 says that it is gone.
  '/travel/information/deleteByMessageBoardId': 'value',
}
