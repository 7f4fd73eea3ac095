/*
 * Checks the address, the sign-on data and the hidden flag that `partnerLink` makes of an
 * activity. Each row gives a parameter list, in single quotes as it stands in the address, and the
 * fields expected of the result.
 */
import { expect, test } from 'vitest'
import { partnerLink } from './partner-link'

/**
 * The space in the name has to become %20, while + and = in `mpuic` pass unchanged.
 */
const who = { userId: '7', userCnName: '李 岚', mobilePhone: '138', idNumber: '110', mpuic: 'a+b=' }
const linkOf = (list: string, url = 'https://partner.example/go?') =>
  partnerLink({ articleTitle: '周末&酒店', articleUrl: `${url}params=${list}` }, who, 'ios')

test.each([
  [
    'the person’s own data as they stand, but for what would cut the link',
    "[{'type':'dynamic','key':'employeeName'},{'type':'dynamic','key':'mpuic'},{'key':'initpage','value':'hotel'}]",
    {
      url: 'https://partner.example/go?employeeName=李%20岚&mpuic=a+b=&initpage=hotel',
      isHidden: false,
    },
  ],
  [
    'an identity number by the sign-on alone',
    "[{'type':'dynamic','key':'partnerEmployeeId'}]",
    { url: 'https://partner.example/go', signOn: { employeeId: '110', source: 'ctrip' } },
  ],
  [
    'a title that would end the query',
    "[{'type':'dynamic','key':'costCenter'}]",
    {
      url: 'https://partner.example/go?costCenter=周末%26酒店',
      signOn: { costcenter: '周末&酒店' },
    },
  ],
  ['nothing on this phone', "[{'key':'excludeDeviceType','value':'ios'}]", { isHidden: true }],
  ['its address as it is, where the list is damaged', '[{', { url: 'https://partner.example/go?params=[{' }],
])('a partner is told %s', (_, list, expected) => {
  // Fields a row doesn't name aren't compared: the first row says nothing of `signOn`.
  expect(linkOf(list)).toMatchObject(expected)
})
