import { envelope, fields, text, type Answers } from './notation.ts'

/** The traveller's account with the railways, and how they make sure who it is. */
export const railwayAccount: Answers = {
  '/travel/train/getTrainUserByUserId': fields('account pwd'),
  '/travel/train/saveTrainAccount': envelope(text(fields('stauts mobileNo'))),
  '/travel/train/faceCheck': fields('code message'),
  '/travel/train/idVerification': fields('code message'),
}
