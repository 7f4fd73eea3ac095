/**
 * Holds credentials for as long as the app runs. A browser has no store that only this app can read, so nothing
 * here is ever written to disk: after a restart the person is asked again.
 */
const secrets = new Map<string, unknown>()

export const readSecret = <T = unknown>(key: string): T | undefined => secrets.get(key) as T | undefined
export const writeSecret = (key: string, value: unknown): void => void secrets.set(key, value)
export const removeSecret = (key: string): void => void secrets.delete(key)
export const clearSecrets = (): void => secrets.clear()
