/*
 * Finds estimates whose name contains the text sent as subjectCode, and lists the items of a
 * single one.
 */
import { asks, page, resultEnvelope, type Area } from '../area.ts'
import { estimates } from '../state/estimates.ts'

/** Engineering projects, and the estimates that pay for trips to them. */
export const estimateArea: Area = {
  members: {
    '/travel/base/getSubjectList': asks(['cid'], ({ subjectCode = '' }: Record<string, unknown>) =>
      resultEnvelope(
        estimates
          .filter(({ name }) => name.includes(String(subjectCode)))
          .map(({ id, name }) => ({ id, name })),
      ),
    ),
    '/travel/parameter/getSubjectItemList': asks(['cid', 'subjectId'], ({ subjectId }) => {
      // An unknown estimate counts as one without items. The fixed page holds up to 1000 of them.
      const { total, rows } = page(estimates.find(({ id }) => id === subjectId)?.items ?? [], {
        pageNum: 0,
        pageSize: 1000,
      })
      return { total, result: rows }
    }),
  },
}
