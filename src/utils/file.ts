import * as files from '@/platform/files'
import { request } from '@/platform/request'

/** A picture or document as pages keep it. The path is a web address, or the data URL of a picked file. */
export interface FileRecord {
  path: string
  size?: number
  mode?: string
  type?: string
  name?: string
}

const QUALITY = 30

/** A smaller copy of a picture as a data URL; nothing when that fails. */
export async function compressImage(file?: Pick<FileRecord, 'path'>): Promise<string | undefined> {
  if (!file) return undefined
  try {
    return await files.compressImage(await read(file.path), QUALITY)
  } catch (error) {
    console.error('app Compress error!', error)
    return undefined
  }
}

async function read(path: string): Promise<string> {
  if (path.startsWith('data:')) return path
  const { status, headers, data } = await request({ url: path, responseType: 'bytes' })
  if (status !== 200) throw new Error(`file answered with ${status}`)
  return files.readAsDataUrl(new Blob([new Uint8Array(data)], { type: headers['content-type'] }))
}
