/** Without a number the app doesn't speak of it. */
export const filing = {
  number: import.meta.env.VITE_FILING_NUMBER ?? '',
  site: import.meta.env.VITE_FILING_SITE ?? 'https://beian.miit.gov.cn',
}
