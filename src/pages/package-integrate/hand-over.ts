import { sysConfigTravel } from '@env/index'
import { isIntegrateMode } from '@/mixins/travelMixin'
import { clearLaunchQuery, launchQuery } from '@/platform/device'
import { setPageAddress, type Query } from '@/platform/navigation'
import type { Address } from '@/platform/routes'
import { currentPage } from '@/platform/page-at-work'
import { writeStorage } from '@/platform/storage'
import { urlReceiveParams } from '@/utils/common'

/**
 * What a host app says when it opens ours: who comes, and where to. It stands in the route, in the browser's address or
 * packed into `transParams`. All of it is a claim: only what the platform makes of a code opens a session.
 */
export interface HandOver {
  /** The person, in the host's own form: an encrypted phone number, a temporary code, or a user id. */
  encrptCode?: string
  tel?: string
  token?: string
  thirdUserId?: string
  /** From another site at which the person has signed in. */
  code?: string

  /** The function that was tapped in the host. Some have one page for each kind of order, told by the suffix. */
  menu?: string
  suffix?: string

  /** "aprve" asks for the approval of a bill. */
  mode?: string
  source?: string
  billType?: string | number
  billId?: string
  costCenterId?: string
  /** Who approves. */
  aprvId?: string
  cid?: string
  taskId?: string
  processInstId?: string
}

export function readHandOver({ transParams, ...query }: Query): HandOver {
  const plain = { ...Object.fromEntries(launchQuery()), ...query }
  // Notes for later who the host is, before its codes leave the address.
  isIntegrateMode()
  clearLaunchQuery()
  const page = currentPage()
  if (page) {
    setPageAddress(`/${page.route}` as Address)
    // Whoever is still in when the door opens may go by it: then it isn't a page that has lost its owner.
    page.owner = ''
  }
  // Codes hold no blanks: one was a "+" before the link was rewritten on its way.
  const codes = Object.entries(plain).map(([name, value]) => [name, value.replace(/\s/g, '+')])
  // A host may have packed numbers, and things of its own that mean nothing here.
  const packed = Object.entries(urlReceiveParams(transParams) ?? {}).flatMap(([name, value]) =>
    /string|number/.test(typeof value) ? [[name, String(value)]] : [],
  )
  const handOver: HandOver = Object.fromEntries([...codes, ...packed])
  if (sysConfigTravel.opensFromHostApps) noteHost(handOver)
  return handOver
}

/** Some hosts say all of it behind the "#". The codes open sessions: it is enough to know that there was one. */
function noteHost({ tel, encrptCode = tel, token, source }: HandOver): void {
  const marks = { tel: !!encrptCode, token: !!token, source }
  for (const [name, mark] of Object.entries(marks)) if (mark) writeStorage(name, mark)
}
