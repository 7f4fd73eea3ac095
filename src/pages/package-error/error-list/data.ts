/*
 * Supplies the texts and the starting state of the error page. The tab index is kept at module
 * level, outlasting the page, until logout sets it to 0.
 */
import { getLan } from '@/locales'
import type { FailedRequest } from '@/request'
import { forgetOnLogout } from '@/session'
import type { ErrorEntry } from '@/utils/ErrorManager'

/** The page opens again on the tab on which it was left. */
export const lastTab = { index: 0 }
forgetOnLogout(() => (lastTab.index = 0))

/**
 * `activeTab` is a copy: a change of tab is remembered only if it is written to `lastTab.index`
 * too.
 */
export function getData() {
  return {
    metaModel: {
      navBarTitle: getLan('error.navBarTitle'),
      tabList: getLan('error.tabList', ['', '']),
      status: getLan('error.status'),
      errorMsg: getLan('error.errorMsg'),
      detailMsg: getLan('error.detailMsg'),
    },
    dataModel: {
      activeTab: lastTab.index,
      jsErrorList: [] as ErrorEntry<string>[],
      serviceErrorList: [] as ErrorEntry<FailedRequest>[],
    },
  }
}
