import { expect, test } from 'vitest'
import { answers, newFormOf, sentAs, type ApplyForm } from '@/components/application/apply-form'
import { toRecord } from '@/components/application/record'
import { recuperation } from './recuperation'

test.each([
  ['flights are among what is to be booked', '火车、飞机', answers.noWay, 1],
  ['they aren’t', '火车', answers.yes, 0],
  ['the company asks for flights alone', '', answers.yes, 1],
])('who recovers may fly there where %s', (_, selectedResources, orderFlight, openBookFlight) => {
  const form = { ...newFormOf(recuperation), selectedResources, orderFlight }
  expect(toRecord(form, recuperation, sentAs.submission)).toMatchObject({ openBookFlight })
})

test('whether a province is the company’s own follows from its settings, whenever they come', () => {
  const form = { ...newFormOf(recuperation), province: { id: '13', name: '河北' } } as ApplyForm
  form.settings = { ...form.settings, provinceValue: '河北省' }
  expect(toRecord(form, recuperation, sentAs.submission)).toMatchObject({ retreatScopeName: '省内-河北' })
})
