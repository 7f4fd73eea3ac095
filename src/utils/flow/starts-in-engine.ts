import { globalData } from '@/global-data'
import { flowSource } from '@/utils/common'

/** Whether new bills are approved in the workflow engine, not in the platform's own flow. */
export const startsInEngine = (): boolean => globalData.startFlowSource === flowSource.qarn
