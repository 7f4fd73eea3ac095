import { pageNav } from '@/platform/navigation'

/** Ends the way of a person who can't be let in, in place of the page that tried. */
export const refuse = (reason: string): Promise<void> =>
  pageNav.redirectTo({
    url: `/src/pages/package-integrate/integrate-error/integrate-error?transParams=${encodeURIComponent(reason)}`,
  })
