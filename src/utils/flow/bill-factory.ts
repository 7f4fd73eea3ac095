/*
 * Finds the object that handles a bill in two steps: the flow's source picks a factory, then the
 * bill's type goes to its `instante`.
 */
import { flowSource } from '@/utils/common'
import { ApplyBill } from './apply-bill'
import { BaseBill } from './base-bill'
import { applicationTypes, billKinds } from './bill-kinds'
import { QarnBaseBill } from './qarn-bill'

/** The platform's own flow. */
const BillFactory = {
  instante: (billType: string): BaseBill =>
    applicationTypes.includes(billType)
      ? new ApplyBill(billType)
      : new BaseBill(billType, billKinds.get(billType)),
}

/** The workflow engine. */
const QarnBillFactory = {
  instante: (billType: string): QarnBaseBill => new QarnBaseBill(billType),
}

export const FlowFactory = {
  // A missing or unknown source falls back to the platform's own flow.
  instante: (source?: string) => (source === flowSource.qarn ? QarnBillFactory : BillFactory),
}
