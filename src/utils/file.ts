import { getLan } from '@/locales'
import * as files from '@/platform/files'
import { request } from '@/platform/request'
import { modal } from './ModalsManager'

/** A picture or document as pages keep it. The path is a web address, or the data URL of a picked file. */
export interface FileRecord {
  path: string
  size?: number
  mode?: string
  type?: string
  name?: string
}

const QUALITY = 30

/** The file as a data URL; nothing, after a notice, when it can't be read. */
export async function getFileBase64(file?: Pick<FileRecord, 'path'>): Promise<string | undefined> {
  if (!file) return undefined
  try {
    return await read(file.path)
  } catch (error) {
    console.error(error)
    modal.showToast(getLan('requestFail'), 'none', { duration: 3000 })
    return undefined
  }
}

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

/** A path under which a picture that came as a data URL can be shown; nothing when it is damaged. */
export async function fileBase64ToUrl(dataUrl?: string): Promise<string | undefined> {
  if (!dataUrl) return undefined
  try {
    return files.temporaryAddress(dataUrl)
  } catch (error) {
    console.error('error.message!!!:', error)
    return undefined
  }
}

async function read(path: string): Promise<string> {
  if (path.startsWith('data:')) return path
  const { status, headers, data } = await request({ url: path, responseType: 'bytes' })
  if (status !== 200) throw new Error(`file answered with ${status}`)
  return files.readAsDataUrl(new Blob([new Uint8Array(data)], { type: headers['content-type'] }))
}
