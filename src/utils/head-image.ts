import type { User } from '@/api/records/people'
import { codeIs } from '@/api/result'

/** Whoever has no picture gets a drawn one. The picture may arrive in lines. */
export function headImageOf({ headPortrait, sex }: Pick<User, 'headPortrait' | 'sex'>): string {
  const picture = (headPortrait ?? '').replace(/[\r\n]/g, '')
  if (picture.includes('/')) return picture
  return `/static/icon/${codeIs(sex, 0) ? 'woman' : 'man'}.png`
}
