import { expect, test } from 'vitest'
import { readStorage } from '@/platform/storage'
import { endSession, keepForSession } from './session'

test('what is kept for a session goes with the person', () => {
  keepForSession('changeReason', { remark: '会议延期' })
  keepForSession('costDraft', 'half a cost')
  expect(readStorage('changeReason')).toEqual({ remark: '会议延期' })
  endSession()
  expect(['changeReason', 'costDraft'].map((key) => readStorage(key))).toEqual([undefined, undefined])
})
