import { sysConfigTravel } from '@env/index'
import { parseAddress } from '@/platform/device'
import { chatServer } from './ask'

/** What loads something by itself, besides `src`. A style may, too; tables need its alignment. */
const LOADING = ['srcset', 'poster', 'background', 'style']

const addressOf = (text: string): URL | undefined => parseAddress(text, location.href)

/**
 * An answer may name any address, and whatever loads from there tells who reads it, and what was said. So only pictures of
 * our own servers show; the others are links, which wait for a tap.
 */
export function keepOwnPictures(body: HTMLElement): void {
  const servers = [chatServer(), sysConfigTravel.fileServerUrl].flatMap((server) =>
    server ? addressOf(server)?.origin : [],
  )
  for (const part of body.querySelectorAll<HTMLElement>('*')) {
    const { textAlign } = part.style
    for (const name of LOADING) part.removeAttribute(name)
    if (textAlign) part.style.textAlign = textAlign
    const source = part.getAttribute('src')
    if (source === null) continue
    const address = addressOf(source)
    // What stands in the answer itself comes from nowhere.
    if (address?.protocol === 'data:' || servers.includes(address?.origin ?? '')) continue
    const link = document.createElement('a')
    link.href = source
    link.textContent = part.getAttribute('alt') || '查看图片'
    part.replaceWith(link)
  }
}
