import { memory, newId, type Platform } from './platform.ts'

export interface Attachment {
  id: string
  /** A data URL. */
  url: string
  orginalFilePath: string
  /** Only the picture that the platform itself takes of an application has one. */
  orderType?: string
}

const endings: Record<string, string> = {
  'image/png': 'png',
  'image/jpeg': 'jpg',
  'application/pdf': 'pdf',
  'application/msword': 'doc',
  'text/plain': 'txt',
}

/** By the application or order that they belong to. */
const attachmentsByBill = memory(() => new Map<string, Attachment[]>())

export const attachmentsOf = (platform: Platform, billId: string): Attachment[] =>
  attachmentsByBill(platform).get(billId) ?? []

/** What its maker has added: the contents, without the platform's own picture. */
export const ownFilesOf = (platform: Platform, billId: string): string[] =>
  attachmentsOf(platform, billId).flatMap(({ url, orderType }) => (orderType ? [] : [url]))

export const setAttachments = (platform: Platform, billId: string, all: Attachment[]): void =>
  void attachmentsByBill(platform).set(billId, all)

/** Clients send contents only, so the names are the platform's. Its own picture stays. */
export function replaceAttachments(platform: Platform, billId: string, urls: string[]): void {
  const own = attachmentsOf(platform, billId).filter(({ orderType }) => orderType)
  const sent = urls.map((url, place) => {
    const type = /^data:([^;]*)/.exec(url)?.[1] ?? ''
    const name = `附件${place + 1}.${endings[type] ?? 'dat'}`
    return { id: newId(platform), url, orginalFilePath: `/travel/files/${billId}/${name}` }
  })
  setAttachments(platform, billId, [...sent, ...own])
}

const picture = (text: string): string =>
  `data:image/svg+xml;base64,${Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="360" height="120"><rect width="360" height="120" fill="#fff"/><text x="20" y="66" font-size="18">${text}</text></svg>`,
  ).toString('base64')}`

/** A picture of the bill as it stands now. */
export function takeSnapshot(platform: Platform, billId: string, number: string): void {
  dropSnapshot(platform, billId)
  const orginalFilePath = `/travel/files/${billId}/${number}.svg`
  const snapshot = { id: newId(platform), url: picture(number), orginalFilePath, orderType: '10001' }
  setAttachments(platform, billId, [...attachmentsOf(platform, billId), snapshot])
}

export const hasSnapshot = (platform: Platform, billId: string): boolean =>
  attachmentsOf(platform, billId).some(({ orderType }) => orderType)

export function dropSnapshot(platform: Platform, billId: string): boolean {
  const had = hasSnapshot(platform, billId)
  const others = attachmentsOf(platform, billId).filter(({ orderType }) => !orderType)
  setAttachments(platform, billId, others)
  return had
}

/** False when no bill that passes `isTheirs` has it. */
export function dropAttachment(
  platform: Platform,
  id: string,
  isTheirs: (billId: string) => boolean,
): boolean {
  for (const [billId, all] of attachmentsByBill(platform)) {
    const others = all.filter((attachment) => attachment.id !== id)
    if (others.length === all.length || !isTheirs(billId)) continue
    attachmentsByBill(platform).set(billId, others)
    return true
  }
  return false
}
