import type { Shape } from '../area.ts'

/** The staff wants to know who writes, and by which number they reach them. */
export const signed: Shape = { userCnName: 'value', userPhoneNumber: 'value', pictureData: 'list' }

/** What opinions about hotels say besides. */
export const ofHotel: Shape = { beCity: 'value', address: 'text' }
export const contact: Shape = { contacts: 'text', phoneNumber: 'text' }
