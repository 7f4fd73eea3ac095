import type { CarApply, CarRule } from '@/api/records/car'
import type { Id } from '@/api/records/common'
import type { Rank } from '@/api/records/people'
import { existing } from '@/api/refusal'
import { readApplication } from '@/components/application/actions'
import { isChange } from '@/components/application/apply-form'
import { askForFiles } from '@/components/application/prepare'
import { asOfToday } from '@/components/application/travellers'
import { findTravelTypes } from '@/components/application/travel-type'
import type { StoredFiles } from '@/components/attachment/stored-files'
import type { Draft } from '@/components/form/draft'
import { ask, type Asked } from '@/utils/asked'
import { readCarRules, ruleOf } from '@/utils/car-rules'
import { loginContext } from '@/session'
import { applyType } from '@/utils/common'
import { readOwnRecord, readRankOfToday } from '@/utils/login/login-context'
import { carExemption, carExemptionEnd, carExemptionStart } from '@/utils/company-settings/applications'
import { approversAreChosen } from '@/utils/company-settings/approval'
import { costsAreShared } from '@/utils/company-settings/costs'
import { readSettings, type Settings } from '@/utils/settings'
import type { CarForm } from './car-form'
import { toCarForm } from './record'

/** How both forms begin. */

const parameters = {
  /** Cars are approved in the platform's own flow, too, and people say by whom. */
  areApproversChosen: approversAreChosen,
  isShareCost: costsAreShared,
  /** Rides at these hours need no approval. */
  hasExemption: carExemption,
  exemptFrom: carExemptionStart,
  exemptTo: carExemptionEnd,
} as const

export type CarSettings = Settings<typeof parameters>
export interface Opened {
  /** No form shows by them: whoever sends it waits for them, and for the applicant's own record. */
  settings: Asked<CarSettings>
  rank: Asked<Rank | null>
  /** Of a stored one. They may be late. */
  files?: StoredFiles
}

function prepare({ fill }: Draft<CarForm>): Opened {
  const settings = ask(async () => {
    const [found, userInfo] = await Promise.all([readSettings(parameters), readOwnRecord()])
    // Nobody else's record may stand in for the applicant's.
    fill({ userInfo: existing(userInfo) })
    return found
  })
  return { settings, rank: ask(() => readRankOfToday(settings.known())) }
}

export async function openNew(draft: Draft<CarForm>): Promise<Opened> {
  const opened = prepare(draft)
  const [, types] = await Promise.all([
    opened.settings.known(),
    findTravelTypes(loginContext().loginOrgId, applyType.car),
  ])
  const { form, fill } = draft
  fill({
    travellers: [{ ...form.userInfo! }],
    ...(types.length === 1 && { type: types[0] }),
  })
  return opened
}

/** What is kept on the phone of an unfinished application: what was typed or chosen, save files, which are too large. */
export const toUnfinished = ({
  stored: _stored,
  userInfo: _userInfo,
  travellers: _travellers,
  attachmentData: _files,
  type: _type,
  ...typed
}: CarForm) => typed
export type Unfinished = ReturnType<typeof toUnfinished>

/** What somebody was writing when the phone closed the app, under the rule as it is by now. */
export async function openUnfinished(kept: Unfinished, draft: Draft<CarForm>): Promise<Opened> {
  const [opened, rules] = await Promise.all([openNew(draft), readCarRules()])
  const { requlationId, name } = kept.rule ?? {}
  const { fill } = draft
  fill({ ...kept, rule: ruleOf({ requlationId, requlationName: name }, rules) })
  return opened
}

/** It may have been renamed, or be gone. */
const ruleAsApproved = ({ requlationId, requlationName: name }: CarApply): CarRule | undefined =>
  name ? { requlationId, name } : undefined

export async function openStored(id: Id, draft: Draft<CarForm>): Promise<Opened> {
  const { form, fill } = draft
  const opened = prepare(draft)
  const files = askForFiles(id, draft)
  const rules = ask(readCarRules)
  const [stored, known = []]: [CarApply, CarRule[]?] = await Promise.all([
    readApplication(id),
    isChange(form) ? undefined : rules.known(),
  ])
  fill(toCarForm(stored, known))
  // What is in effect was approved as it stands; a draft goes out with the rules and the people of today.
  if (!isChange(form)) fill({ travellers: await Promise.all(form.travellers.map(asOfToday)) })
  else {
    fill({ rule: ruleAsApproved(stored) })
    // The platform judges a change by its rule, whether or not the phone knows it by then.
    void rules.known().then(
      (all) => fill({ rule: ruleOf(stored, all) ?? ruleAsApproved(stored) }),
      () => {},
    )
  }
  return { ...opened, files }
}
