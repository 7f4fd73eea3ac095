import type { Opinion } from '@/api/records/feedback'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { dayText } from '@/utils/day-text'

const HOTEL_PROPOSAL = 9
const HOTEL_COMPLAINT = 99

export const isProposal = ({ category }: Opinion): boolean => codeIs(category, HOTEL_PROPOSAL)
export const isAboutHotel = ({ category }: Opinion): boolean =>
  codeIs(category, HOTEL_PROPOSAL, HOTEL_COMPLAINT)

/** Of what kind it is: those about a hotel have its name as their title. */
export function kindOf(opinion: Opinion): string {
  if (!isAboutHotel(opinion)) return opinion.title
  return getLan(isProposal(opinion) ? 'feedback_index.hotelReporting' : 'feedback_index.hotelComplaint')
}

/** "酒店投诉 · 05月20日"; where the title names the kind, the day alone. */
export const kindAndDay = (opinion: Opinion): string =>
  [isAboutHotel(opinion) && kindOf(opinion), dayText(opinion.createDate)].filter(Boolean).join(' · ')

/** Half an answer is none yet. */
export const isAnswered = ({ fdContent, fdDate }: Opinion): boolean =>
  typeof fdContent === 'string' && !!fdDate
