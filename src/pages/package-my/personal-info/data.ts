import { isEdition } from '@env/index'
import type { Agent, AgentKind } from '../agents'
import type { UserRecord } from '../user-record'

/** What an edition leaves to others than the person. */
export const customizedSetting = () => ({
  costCenterDisable: isEdition('tk'),
  deptDisable: isEdition('vx'),
})

/** One opening of the profile. */
export const getData = () => ({
  /** Counts the loads: only the newest one's answers count. */
  turn: 0,
  userData: undefined as UserRecord | undefined,
  hasFailed: false,
  /** Unknown until they are there: nobody should choose anew because an answer was lost. */
  agents: {} as Partial<Record<AgentKind, Agent[]>>,
  /** The company books journeys abroad, for which people keep their papers here. */
  isOpenInternationalTravelControl: false,
  displayAccountant: false,
  ...customizedSetting(),
  /** What the person must complete or change before the next booking. */
  gap: '',
  isReminded: false,
})
export type ProfileModel = ReturnType<typeof getData>
