import { read, write } from '@/api/read'
import type { CostItemRecord } from '@/api/records/cost-item'
import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { readAttachments } from '@/components/attachment/attachment'
import { readOrders } from '@/components/application/booked-orders'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { sendingOnce } from '@/utils/sending-once'
import type { SentCost } from './record'

const tellRefused = (text: string) =>
  modal.showAlert(getLan('subsidy.submitFail'), text, { confirmText: getLan('subsidy.iknow') })

/** Where costs go straight on to the reimbursement system, that is asked first. */
async function isAgreed(record: SentCost): Promise<boolean> {
  const { pictureData, ...facts } = record
  const verdict = await write.getSaveOrderJzVerify(facts)
  if (!verdict) throw new Refused(getLan('subsidy.submitFail'))
  const { messageType, msg = '' } = verdict
  const isRefused = codeIs(messageType, 1) || (codeIs(messageType, 3) && !pictureData.length)
  if (isRefused) await tellRefused(msg)
  else if (codeIs(messageType, 2)) return (await modal.showConfirm(getLan('tips'), msg)).confirm
  return !isRefused
}

/** Costs of a trip can be alike to the last digit: one that has arrived is one that wasn't there before. */
export function useSendingCost() {
  const sending = sendingOnce<Id>()

  /** False when the platform has refused it, 'before' when it has kept what was sent earlier; both were told. */
  async function send(record: SentCost, isDirect: boolean): Promise<boolean | 'before'> {
    const earlier = await sending.findEarlier(record)
    // What was changed since the answer was lost goes into the record that is there by now; of several, each on its own.
    if (earlier?.isEdited && !record.id) {
      if (countOf(record) === 1) return send({ ...record, id: earlier.result }, isDirect)
      await modal.showAlert(getLan('tips'), getLan('subsidy.savedBefore'))
      return 'before'
    }
    if (earlier && !earlier.isEdited) return true
    if (isDirect && !(await isAgreed(record))) return false
    try {
      await sending.send<Stored>(
        async () => {
          await write.saveOrderJz(record)
          return record.id
        },
        record.id ? changed(record) : added(record),
      )
      return true
    } catch (failure) {
      if (!(failure instanceof Refused)) throw failure
      await tellRefused(failure.reason)
      return false
    }
  }
  return send
}

type Stored = { id?: Id }
const countOf = ({ replaceUserId }: SentCost): number => replaceUserId.split(',').length

const added = (record: SentCost) => ({
  typed: record,
  contents: {
    costTypeId: record.costTypeId,
    startDate: record.startDate,
    totalAmount: record.totalAmount,
  },
  count: countOf(record),
  read: async () =>
    (await readOrders(record.cid, record.applyId)).map((order) => ({
      ...order,
      id: order.billId,
      startDate: order.startDate?.slice(0, 10),
    })),
  result: (stored: Stored) => stored.id!,
})

/** By these a stored cost shows what was changed: the others are the platform's, or follow from them. */
const facts = [
  'totalAmount',
  'startDate',
  'endDate',
  'dCityName',
  'aCityName',
  'objTypeId',
  'remark',
  'replaceUserId',
  'discarCount',
  'invoiceTypeId',
  'expenseType',
  'liveCount',
  'livePersonCount',
  'hotelName',
  'unitPrice',
  'airportPrice',
  'cabinName',
  'categoryId',
  'vehicleType',
  'payeeId',
  'amountTax',
  'pictureData',
] as const satisfies (keyof SentCost)[]

function changed(record: SentCost) {
  const { cid, userId, id } = record
  return {
    id,
    typed: record,
    contents: Object.fromEntries(facts.map((name) => [name, record[name]])),
    async read() {
      const [stored, files] = await Promise.all([
        read.findByIdAndCidAndTypeIdAndUserID({ cid, userId, typeId: 2, id }),
        readAttachments(id),
      ])
      const known: CostItemRecord | null = stored
      return known?.id && looseEqual(known.id, id)
        ? [{ ...known, pictureData: files.map(({ base64Content }) => base64Content) }]
        : []
    },
    result: () => id,
  }
}
