/** Where the platform's two service bases are. Same origin by default: the cookies of the session need it. */
const given = import.meta.env

/** Content that the server hosts (banners, announcements) lies under the main base too. */
export const setEnv = (): string => given.VITE_MAIN_BASE ?? '/travel'

export function setRZEnv(): string {
  const base = given.VITE_SECOND_BASE ?? '/second'
  console.log('RZ_URL', base)
  return base
}
