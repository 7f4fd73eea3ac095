/** Files as the app passes them around: a data URL with the name, size and type it had on the phone. */
export interface PickedFile {
  name: string
  size: number
  type: string
  dataUrl: string
}

export interface PickOptions {
  /** MIME types or endings, as in "image/*" or ".pdf". */
  accept?: string[]
  multiple?: boolean
  /** Opens the camera in place of the album. */
  camera?: boolean
}

/** Asks the person for files; an empty list when nothing was chosen. */
export function pickFiles({ accept = [], multiple = false, camera = false }: PickOptions = {}): Promise<
  PickedFile[]
> {
  return new Promise((resolve, reject) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept.join(',')
    input.multiple = multiple
    if (camera) input.setAttribute('capture', 'environment')
    input.oncancel = () => resolve([])
    input.onchange = () => Promise.all([...(input.files ?? [])].map(read)).then(resolve, reject)
    input.click()
  })
}

async function read(file: File): Promise<PickedFile> {
  return { name: file.name, size: file.size, type: file.type, dataUrl: await readAsDataUrl(file) }
}

export function readAsDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error ?? new Error('unreadable file'))
    reader.readAsDataURL(file)
  })
}

/** Makes a picture smaller before it is sent; `quality` runs from 1 to 100. */
export async function compressImage(dataUrl: string, quality: number, maxWidth = 1920): Promise<string> {
  const image = new Image()
  image.src = dataUrl
  await image.decode()
  const scale = Math.min(1, maxWidth / image.naturalWidth)
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(image.naturalWidth * scale)
  canvas.height = Math.round(image.naturalHeight * scale)
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality / 100)
}

export function dataUrlToBlob(dataUrl: string): Blob {
  const [head = '', body = ''] = dataUrl.split(',')
  const type = /^data:([^;,]*)/.exec(head)?.[1] ?? ''
  const bytes = head.endsWith(';base64') ? atob(body) : decodeURIComponent(body)
  return new Blob([Uint8Array.from(bytes, (char) => char.charCodeAt(0))], { type })
}

/** An address under which the app itself can show the file until it ends. */
export const temporaryAddress = (dataUrl: string): string => URL.createObjectURL(dataUrlToBlob(dataUrl))

/** Puts a file into the person's downloads. */
export function saveFile(dataUrl: string, name: string): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(dataUrlToBlob(dataUrl))
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
