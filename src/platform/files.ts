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
  const paper = canvas.getContext('2d')!
  // Without it, what is transparent turns black, and writing on it can't be read.
  paper.fillStyle = '#fff'
  paper.fillRect(0, 0, canvas.width, canvas.height)
  paper.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', quality / 100)
}

export function dataUrlToBlob(dataUrl: string): Blob {
  const comma = dataUrl.indexOf(',')
  const [head, body] = [dataUrl.slice(0, comma), dataUrl.slice(comma + 1)]
  const type = /^data:([^;,]*)/.exec(head)?.[1] ?? ''
  if (!head.endsWith(';base64')) return new Blob([decodeURIComponent(body)], { type })
  return new Blob([Uint8Array.from(atob(body), (char) => char.charCodeAt(0))], { type })
}

/** As long as a document may be read beside the app, and saved from there. */
const LONGEST_USE = 600_000

/** Puts a file into the person's downloads. */
export const saveFile = (dataUrl: string, name: string): void =>
  followFile(dataUrlToBlob(dataUrl), { download: name })

/** A script in a document of any other kind would run as part of the app. */
const SHOWN = /^(application\/pdf|image\/(?!svg))/

/** Shows a document beside the app. What a browser can't show, such as an office document, is saved for an app that can. */
export function openDocument(dataUrl: string, name: string): void {
  const file = dataUrlToBlob(dataUrl)
  followFile(file, SHOWN.test(file.type) ? { target: '_blank' } : { download: name })
}

function followFile(file: Blob, how: { download: string } | { target: string }): void {
  const href = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href, rel: 'noopener', ...how }).click()
  setTimeout(() => URL.revokeObjectURL(href), LONGEST_USE)
}
