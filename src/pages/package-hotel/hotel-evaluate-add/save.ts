import { read, write } from '@/api/read'
import type { HotelReview } from '@/api/records/hotel-order'
import type { Attachment } from '@/components/attachment/attachment'
import { getLan } from '@/locales'
import { withLoading } from '@/utils/ModalsManager'
import { changed, sendOnce } from '@/utils/sending-once'

/** The platform keeps each photo by itself, and the review has their addresses. */
export function savingReview() {
  /** In the order in which they have arrived. After a failure only the others are sent again. */
  const arrived: { file: Attachment; imageUrl: string }[] = []

  async function upload(file: Attachment, sort: number): Promise<void> {
    if (arrived.some((one) => one.file === file)) return
    const answer = await write.uploadHotelEvaluatePic({ imageData: file.base64Content, sort })
    arrived.push({ file, imageUrl: answer!.data!.message! })
  }

  async function save(review: HotelReview, photos: readonly Attachment[]): Promise<unknown> {
    // A photo that is still on its way when another has failed would arrive unseen, and once more later.
    const failed = (await Promise.allSettled(photos.map(upload))).find(({ status }) => status === 'rejected')
    if (failed) throw (failed as PromiseRejectedResult).reason
    const imagesList = arrived
      .filter(({ file }) => photos.includes(file))
      .map(({ imageUrl }, at) => ({ imageUrl, sort: at + 1 }))
    const arrival = changed({
      now: async () => (await read.getHotelEvaluate({ orderNum: review.orderNum }))?.data,
      facts: { appraise: review.appraise, score: review.score },
      result: () => true,
    })
    return sendOnce(() => write.addHotelEvaluate({ ...review, imagesList }), arrival)
  }

  return (review: HotelReview, photos: readonly Attachment[]): Promise<unknown> =>
    withLoading(save(review, photos), getLan('operate_gather.submitting'))
}
