/*
 * Checks which number reaches the mocked dialler, and that a refused call returns false, opens a
 * dialog and dials nothing.
 */
import { afterEach, expect, it, vi } from 'vitest'

/**
 * Mocks are moved above the imports, so the spy has to be hoisted with them to exist in time.
 */
const makePhoneCall = vi.hoisted(() => vi.fn())
vi.mock('@/platform/device', () => ({ makePhoneCall }))

import { sysConfigTravel } from '@env/index'
import { dialogState } from '@/platform/dialogs'
import { removeStorage, writeStorage } from '@/platform/storage'
import { handleContactService } from './contact-service'

const { integrationMode } = sysConfigTravel
afterEach(() => {
  makePhoneCall.mockClear()
  sysConfigTravel.integrationMode = integrationMode
  removeStorage('source')
})

it('dials the number given, or the hotline', () => {
  handleContactService('110')
  handleContactService('')
  expect(makePhoneCall.mock.calls).toEqual([['110'], [sysConfigTravel.serviceMobile]])
})

it('says where a host app can’t make calls, except in its messenger', () => {
  sysConfigTravel.integrationMode = 'pel'
  expect(handleContactService()).toBe(false)
  expect(dialogState.modals[0]?.options.content).toContain('不支持直接拨打客服热线')
  expect(makePhoneCall).not.toHaveBeenCalled()
  // Only the stored source changes here; the mode stays 'pel', yet the call now goes through.
  writeStorage('source', 'pelxj')
  expect(handleContactService()).toBe(true)
})
