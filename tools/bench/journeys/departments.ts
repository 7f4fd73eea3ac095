/*
 * Puts 3,000 departments on the platform, 100 for each of 30 regions, and times typing into their
 * search: one key, then two more in the same field.
 */
import { type, type Journey } from '../journey.ts'

/** A department for every counter. */
const names = [...'京沪津渝冀晋辽吉黑苏浙皖闽赣鲁豫鄂湘粤琼川黔滇陕甘青蒙桂宁新'].flatMap((region) =>
  Array.from({ length: 100 }, (_, at) => `${region}区第${at + 1}营业部`),
)

export const departments: Journey = {
  add: { departments: names },
  page: 'common/select-organization/select-organization',
  ready: 'main [role=radio]',
  steps: [
    type('the first key in 3,000 departments, beyond a bare one', '[type=search]', 'y'),
    type('  and the next two', '[type=search]', 'qd'),
  ],
}
