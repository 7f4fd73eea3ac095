/*
 * Checks how a path becomes an address, where the service bases come from, and which default
 * headers accompany a request. Routing reads its inputs anew at each call from globalData,
 * servicesConfig, sysConfigTravel and storage, so the tests steer it by writing there first. Since
 * these records are shared and changed in place, everything written has to be undone after each
 * test.
 */
import { sysConfigTravel } from '@env/index'
import { afterEach, expect, test, vi } from 'vitest'
import { defaultGlobalData, globalData } from '@/global-data'
import { setClock } from '@/platform/clock'
import { removeStorage, writeStorage } from '@/platform/storage'
import { removeLoginContextSync, storeLoginContext } from '@/session'
import { rsaDecryptLong } from '../../sandbox/protocol/ciphers.ts'
import { getDefHeader } from './headers'
import { getReqUrl } from './routing'
import { BASE_KEYS, getRzServiceUrl, getTravelServiceUrl, servicesConfig } from './service-config'

/**
 * A copy, because the tests write into the live record itself. It is taken before any base has
 * been resolved.
 */
const plain = { ...servicesConfig }
const micro = {
  travelMicroName: '/jt/mapp/travel',
  qarnMicroName: '/jt/qarn/engine',
  rtqMicroName: ['/nkvx/mapp/4a', '/member/nkvx/mapp/rtq'],
}

afterEach(() => {
  // Fields are deleted first, since assigning the defaults alone would leave behind those that a
  // test has added.
  for (const name of Object.keys(globalData)) delete (globalData as never)[name]
  Object.assign(globalData, defaultGlobalData())
  Object.assign(servicesConfig, plain)
  for (const key of ['isGrey', ...Object.values(BASE_KEYS)]) removeStorage(key)
  removeLoginContextSync()
  sysConfigTravel.hasGrmServices = false
  setClock()
})

// The first rule that fits wins, and only the first /travel in a path is replaced. With micro,
// /travel/a becomes the base, then /jt/mapp/travel, then /a. In a grey release, grey goes behind
// the travel service's name, so /nkvx/mapp/4a/logout, which lacks that name, stays as it was.
test.each([
  ['/travel/information/getList', {}, false, '/base/travel/information/getList'],
  ['/travel/a/travel/b?c=/travel/', {}, false, '/base/travel/a/travel/b?c=/travel/'],
  ['/member/nkvx/mapp/rtq/valid?tokenid=1', {}, false, '/member/nkvx/mapp/rtq/valid?tokenid=1'],
  ['/x/grm/travel/a', {}, false, 'https://s/x/travel/a'],
  ['/travel/a', micro, false, '/base/travel/jt/mapp/travel/a'],
  ['/jt/qarn/engine/travel/a', micro, false, '/base/travel/jt/qarn/engine/travel/a'],
  ['/nkvx/mapp/4a/logout', micro, false, '/base/travel/nkvx/mapp/4a/logout'],
  ['/travel/a', { servicePrefix: '/trbkms' }, false, '/trbkms/base/travel/a'],
  ['/travel/a', {}, true, '/base/travel/grey/a'],
  ['/travel/a', micro, true, '/base/travel/jt/mapp/travel/grey/a'],
  ['/nkvx/mapp/4a/logout', micro, true, '/base/travel/nkvx/mapp/4a/logout'],
  ['/travel/login', {}, true, '/base/travel/login'],
  ['/travel/loginContext', {}, true, '/base/travel/loginContext'],
  ['/travel/greyApp/getGreySetting', {}, true, '/base/travel/greyApp/getGreySetting'],
])('%s with %o, grey: %s', (path, global, isGrey, url) => {
  // The main base itself ends in /travel, which is what makes the place of /grey/ worth checking
  // among micro-services.
  Object.assign(servicesConfig, { servicesUrl: '/base/travel', rzServicesUrl: 'https://s' })
  Object.assign(globalData, global)
  writeStorage('isGrey', isGrey)
  expect(getReqUrl(path)).toBe(url)
})

test('the web edition of the assistant reaches one service on its own origin', () => {
  Object.assign(servicesConfig, { servicesUrl: '/base/travel', rzServicesUrl: 'https://s' })
  // Without the flag the general /travel/ rule applies and /move stays in the path. With it the
  // earlier /move/ rule takes over and the address no longer uses the base.
  expect(getReqUrl('/move/travel/a')).toBe('/base/travel/move/a')
  sysConfigTravel.hasGrmServices = true
  expect(getReqUrl('/move/travel/a')).toBe('/grm/travel/a')
})

test('a base comes from the live record, then from storage, then from the build', () => {
  // Neither the record nor storage has a base yet, so the build supplies both, and they are
  // written to both places.
  expect([getTravelServiceUrl(), getRzServiceUrl()]).toEqual(['/travel', '/second'])
  // This empties the bases in the record only. The main one is then read back from storage, where
  // the first lookup left it.
  Object.assign(servicesConfig, plain)
  writeStorage(BASE_KEYS.second, 'https://stored')
  expect([getTravelServiceUrl(), getRzServiceUrl()]).toEqual(['/travel', 'https://stored'])
  Object.assign(servicesConfig, { servicesUrl: 'https://live' })
  expect([getTravelServiceUrl(), getRzServiceUrl()]).toEqual(['https://live', 'https://stored'])
})

test('a start goes on with what the platform last said, but with the bases of its own build', async () => {
  // Only encryptionType survives: an empty value, a base and a name that the build doesn't know
  // are each left out.
  const stored = { encryptionType: 'sm2', appId: '', servicesUrl: 'https://old', planted: 1 }
  // Stored values are read once, when the module is evaluated, so a start can only be imitated
  // with fresh modules. Storage is imported after the reset as well, so that both sides use the
  // same instance.
  vi.resetModules()
  const storage = await import('@/platform/storage')
  storage.writeStorage('servicesConfig', stored)
  const { servicesConfig: next } = await import('./service-config')
  expect(next).toEqual({ ...plain, encryptionType: 'sm2' })
})

test.each([
  { appId: '', context: undefined, user: ['-1', '-1'], named: sysConfigTravel.defaultAppId },
  { appId: 'other', context: { userId: '7', loginOrgId: '1001' }, user: ['7', '1001'], named: undefined },
])('default headers of user $user', async ({ appId, context, user, named }) => {
  // The 999 ms are cut off and not rounded up: the header says 1700000000.
  setClock(1_700_000_000_999)
  servicesConfig.appId = appId
  if (context) storeLoginContext({ LoginContext: context })
  const { timeTemp, secretKey, loginUserId, loginCid, defaultAppId } = await getDefHeader()
  expect(timeTemp).toBe('1700000000')
  // The secret holds the application id directly followed by the same seconds as timeTemp.
  expect(rsaDecryptLong(secretKey!)).toBe(`${appId || named}1700000000`)
  expect([loginUserId, loginCid]).toEqual(user)
  // The default id has a header of its own only while no other id is configured.
  expect(defaultAppId).toBe(named)
})
