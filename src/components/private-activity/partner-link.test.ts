import { expect, test } from 'vitest'
import { partnerLink } from './partner-link'

const who = { userId: '7', userCnName: '李 岚', mobilePhone: '138', idNumber: '110', mpuic: 'a+b=' }
const linkOf = (list: string, url = 'https://partner.example/go?') =>
  partnerLink({ articleTitle: '周末&酒店', articleUrl: `${url}params=${list}` }, who, 'ios')

test.each([
  [
    'the person’s own data, encoded',
    "[{'type':'dynamic','key':'employeeName'},{'type':'dynamic','key':'mpuic'},{'key':'initpage','value':'hotel'}]",
    {
      url: 'https://partner.example/go?employeeName=%E6%9D%8E%20%E5%B2%9A&mpuic=a%2Bb%3D&initpage=hotel',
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
      url: 'https://partner.example/go?costCenter=%E5%91%A8%E6%9C%AB%26%E9%85%92%E5%BA%97',
      signOn: { costcenter: '周末&酒店' },
    },
  ],
  ['nothing on this phone', "[{'key':'excludeDeviceType','value':'ios'}]", { isHidden: true }],
  ['its address as it is, where the list is damaged', '[{', { url: 'https://partner.example/go?params=[{' }],
])('a partner is told %s', (_, list, expected) => {
  expect(linkOf(list)).toMatchObject(expected)
})
