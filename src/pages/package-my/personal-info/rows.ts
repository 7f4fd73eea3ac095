import { sysConfigTravel } from '@env/index'
import { codeIs } from '@/api/result'
import type { Load } from '@/components/page/load-state/use-load'
import { format, getLan } from '@/locales'
import type { Address } from '@/platform/routes'
import { mailDealWith, mobilePhoeDealWith, paperDealWith } from '@/utils/masks'
import type { Agent, AgentKind } from '../agents'
import type { HandOver } from '../personal-info-edit/hand-over'
import { given } from '../user-record'
import { updateCostCenter, updateDept, type Profile } from './business'

/** A line of the profile. One with an address leads on. */
export interface ProfileRow {
  label: string
  value?: string
  /** Stands in for a value that is missing. */
  placeholder?: string
  url?: Address
  params?: Record<string, unknown>
  /** Without this answer nobody can say what stands here, or whether anything does: a tap asks for it again. */
  lacks?: 'settings' | 'agents'
  /** Where something is chosen there: what becomes of the choice. */
  take?: (profile: Load<Profile>, choice: never) => Promise<void>
}

const agentKinds: AgentKind[] = ['userAgent', 'userPrePayAgent']

/** Agents are unknown until they are there: nobody should choose anew because an answer was lost. */
export function groupsOf(
  { user, shown, settings }: Profile,
  agentLists: Pick<Load<Record<AgentKind, Agent[]>>, 'data' | 'state'>,
): ProfileRow[][] {
  const text = getLan<Record<string, string>>('personal_info', {})
  const pleaseSelect = getLan('personal_info.cardInfoRelate.pleaseSelect')
  const edit = (type: HandOver['type'], agents?: Agent[]): Pick<ProfileRow, 'url' | 'params'> => ({
    url: '/src/pages/package-my/personal-info-edit/personal-info-edit',
    params: { defaultPersonalInfo: { type, value: user, ...(agents && { agents }) } },
  })

  const unknown = (label: string, lacks: ProfileRow['lacks']): ProfileRow => ({
    label,
    value: '重新加载',
    lacks,
  })
  /** What comes late fills its rows, but takes none away. */
  const known = shown ?? settings.data

  const groups: ProfileRow[][] = [
    [
      { label: text.gender!, value: codeIs(user.sex, 1) ? text.male : text.female, ...edit('gender') },
      {
        label: 'Email',
        value: mailDealWith(given(user.email)),
        placeholder: text.enterEmail,
        ...edit('email'),
      },
      {
        label: text.phone!,
        value: mobilePhoeDealWith(given(user.mobilePhone)),
        placeholder: text.enterPhone,
        ...edit('phone'),
      },
      {
        label: text.id!,
        value: paperDealWith(given(user.idNumber)),
        placeholder: text.enterId,
        ...edit('idNumber'),
      },
      ...(known?.isOpenInternationalTravelControl
        ? [{ label: text.cardInfo!, url: '/src/pages/package-my/card-info/card-info' as const }]
        : []),
      ...(!shown && !known?.isOpenInternationalTravelControl ? [unknown(text.cardInfo!, 'settings')] : []),
    ],
    [
      { label: text.comp!, value: given(user.company), ...edit('company') },
      {
        label: text.dept!,
        value: given(user.userDept),
        placeholder: pleaseSelect,
        ...(sysConfigTravel.mayChangeDepartment && {
          url: '/src/pages/package-common/select-organization/select-organization',
          params: { deptName: user.userDept },
          take: updateDept,
        }),
      },
      {
        label: text.costCenter!,
        value: given(user.costCenterName),
        placeholder: pleaseSelect,
        ...(sysConfigTravel.mayChangeCostCenter && {
          url: '/src/components/cost-center-select/cost-center-select',
          params: { selectedCostCenter: user.costCenterId },
          take: updateCostCenter,
        }),
      },
    ],
    (!shown || shown.displayAccountant ? agentKinds : []).map((type) => {
      if (!known?.displayAccountant) return unknown(text[type]!, 'settings')
      if (agentLists.state === 'error') return unknown(text[type]!, 'agents')
      const agents = agentLists.data?.[type]
      return {
        label: text[type]!,
        ...(agents && { value: namesOf(agents), placeholder: pleaseSelect, ...edit(type, agents) }),
      }
    }),
  ]
  return groups.filter((group) => group.length)
}

/** The first one by name, the others by their number. */
function namesOf(agents: Agent[]): string {
  const first = agents[0]?.userCnName ?? ''
  return agents.length > 1 ? first + format(getLan('personal_info.personFormat'), [agents.length]) : first
}
