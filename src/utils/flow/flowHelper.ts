import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import { flowSource } from '@/utils/common'
import { ApplyBill } from './apply-bill'
import { BaseBill } from './base-bill'
import { applicationTypes } from './bill-kinds'
import { QarnBaseBill } from './qarn-bill'
import { startsInEngine } from './starts-in-engine'

/** A bill in one of the two approval flows; `flowSource` tells which, to the compiler too. */
export type Bill = BaseBill | QarnBaseBill

interface BillOptions {
  billTypeId?: Id
  flowSource?: string
}

export interface FlowOfBill {
  flowSource: string
  taskId: Id
  processInstId: Id
}

/** The door to the approval flows: the platform's own and the workflow engine's. */
export const flowHelper = {
  /** A bare type is a bill of the platform's own flow. */
  billInit(options: BillOptions | Id): Bill {
    const { billTypeId, flowSource: source } = typeof options === 'object' ? options : { billTypeId: options }
    const billType = String(billTypeId ?? '')
    if (source === flowSource.qarn) return new QarnBaseBill(billType)
    return applicationTypes.includes(billType) ? new ApplyBill(billType) : new BaseBill(billType)
  },

  /** Which flow runs a bill, and where it stands there. */
  async getQArnInfo(businessKey: Id): Promise<FlowOfBill> {
    const instances = startsInEngine() ? await read.queryFlowInstanceInfo({ businessKey }) : undefined
    if (!instances?.[0]) return { flowSource: flowSource.travel, taskId: '', processInstId: '' }
    const { taskId, processInstId } = instances[0]
    return { flowSource: flowSource.qarn, taskId, processInstId }
  },
}
