import { expect, it } from 'vitest'
import { hostKeys } from '@env/host-apps'
import { encryptForIv, openHostCode } from './host-code'

const sealed = encryptForIv('授权码3')

it.each([
  ['as it is', '7b1c+9/d==', '7b1c+9/d=='],
  ['sealed', sealed, '授权码3'],
  ['sealed, with blanks for its plus signs', sealed.replaceAll('+', ' '), '授权码3'],
  ['sealed under the second key', encryptForIv('07', hostKeys.secondKey), '07'],
])('opens a code that comes %s', (_, given, code) => {
  expect(openHostCode(given)).toBe(code)
})
