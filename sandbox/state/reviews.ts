import { memory, newId, type Platform } from './platform.ts'

export interface Review {
  orderNum: string
  userId: string
  appraise: string
  score: string
  createTime: string
  /** Addresses of pictures. */
  imagesList: string[]
}

/** Several guests share an order's number, and each has an opinion of his or her own. */
export const reviewsOf = memory<Review[]>(() => [])
export const findReview = (platform: Platform, orderNum: string, userId: string): Review | undefined =>
  reviewsOf(platform).find((review) => review.orderNum === orderNum && review.userId === userId)

export interface Photo {
  type: string
  content: Uint8Array
}
export const photosOf = memory(() => new Map<string, Photo>())

/** Pictures come as Base64, with or without the head of a data URL. Nothing else is kept: browsers would run it. */
export function keepPhoto(platform: Platform, sent: string): string | undefined {
  const [, type = 'image/jpeg', content = ''] =
    /^(?:data:([^;,]*);base64,)?([A-Za-z0-9+/=]+)$/.exec(sent) ?? []
  if (!content || !/^image\/(png|jpeg|gif|webp)$/.test(type)) return undefined
  const id = newId(platform)
  photosOf(platform).set(id, { type, content: Buffer.from(content, 'base64') })
  return `/travel/hotelEvaluate/picture?id=${id}`
}
