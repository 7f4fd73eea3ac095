import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { Refused } from '@/api/refusal'
import { emit } from '@/platform/events'
import { writeStorage } from '@/platform/storage'
import { servicesConfig } from '@/request'
import { retryOnce } from '@/utils/retry-once'

let loading: Promise<void> | undefined

/**
 * Settles once the platform's live configuration (ciphers, bases, login mode) is there; `anew` asks for it again. It
 * never rejects: without an answer the last known configuration stays, and the next call asks once more.
 */
export function initServiceConfig({ anew = false } = {}): Promise<void> {
  if (anew) loading = undefined
  loading ??= retryOnce(load).catch(() => {
    loading = undefined
  })
  return loading
}

async function load(): Promise<void> {
  const { data, message } = await httpService.getServiceConfig()
  // A busy platform says nothing of it: without the login mode some people have no form to log in by.
  if (!data || typeof data !== 'object') throw new Refused(message ?? '')
  const { loginMode, ...given } = data as Partial<typeof servicesConfig> & { loginMode?: number | string }
  for (const [name, value] of Object.entries(given)) {
    // Only what the app knows, so that an answer can't plant anything else in the live record.
    if (name in servicesConfig && value !== null && value !== '')
      Object.assign(servicesConfig, { [name]: value })
  }
  writeStorage('servicesConfig', { ...servicesConfig })
  if (loginMode === undefined || loginMode === null) return
  sysConfigTravel.loginMode = Number(loginMode)
  emit('loginModeUpdated')
}
