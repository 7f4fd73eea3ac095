/*
 * Checks the whole link to a partner's activity, with a parameter list that is sound, missing or
 * damaged, and with an address that has a query already or not.
 */
import { expect, it } from 'vitest'
import { activityLink } from './activity-link'

/**
 * The key `u` of the dynamic entry doesn't reach the link: `mpuic` with the token takes its place.
 */
const params = "[{'type':'static','key':'src','value':'app'},{'type':'dynamic','key':'u','value':''}]"

it.each([
  [
    'https://a.example/detail?id=7',
    `https://a.example/x?params=${params}`,
    '&src=app&mpuic=T==&orderNum=A1&timestamp=5',
  ],
  ['https://a.example/detail', undefined, '?orderNum=A1&timestamp=5'],
  ['https://a.example/detail', 'x?params=[damaged', '?orderNum=A1&timestamp=5'],
  [
    'https://a.example/detail',
    "x?params=[{'key':'q','value':'a&b c'}]",
    '?q=a%26b%20c&orderNum=A1&timestamp=5',
  ],
])('%s with %s', (detailUrl, articleUrl, query) => {
  expect(activityLink({ id: 1, detailUrl, articleUrl, orderNum: 'A1' }, 'T==', 5)).toBe(detailUrl + query)
})
