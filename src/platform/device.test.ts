/*
 * Checks how a device is recognised from its user agent and how a written phone number becomes a
 * tel: address, all on stubbed browser globals.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { getSystemInfo, makePhoneCall } from './device'

afterEach(() => vi.unstubAllGlobals())

// The Android rows cover a model that ends at a bracket, at 'Build/' and behind a language; an
// empty agent falls back to the platform's name.
test.each([
  ['Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36', 'android', 'Pixel 8'],
  ['Mozilla/5.0 (Linux; Android 10; SM-G960F Build/QP1A.19; wv) MicroMessenger/8.0', 'android', 'SM-G960F'],
  ['Mozilla/5.0 (Linux; U; Android 9; zh-cn; MI 8 Build/PKQ1) Version/4.0', 'android', 'MI 8'],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Safari/604.1', 'ios', 'iPhone'],
  ['Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/130.0', 'other', 'Windows'],
  ['', 'other', 'other'],
])('%s', (userAgent, platform, model) => {
  vi.stubGlobal('navigator', { userAgent })
  vi.stubGlobal('screen', {})
  vi.stubGlobal('document', { querySelector: () => ({ clientWidth: 390 }) })
  vi.stubGlobal('innerHeight', 844)
  expect(getSystemInfo()).toMatchObject({ platform, model })
})

test.each([
  ['0571-87654574转8001', 'tel:0571-87654574,8001'],
  ['总机：010-87654574 / 87654575', 'tel:010-87654574'],
  ['+852 9123 4567', 'tel:+85291234567'],
  ['暂无', undefined],
])('a call to %s dials %s', (number, address) => {
  // The link that makePhoneCall creates is this object, so its href can be read afterwards.
  // Without any digit nothing is followed, and href stays undefined.
  const link: { href?: string; click: () => void } = { click() {} }
  vi.stubGlobal('document', { createElement: () => link })
  makePhoneCall(number)
  expect(link.href).toBe(address)
})
