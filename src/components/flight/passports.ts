import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { Certificate, Papers } from '@/api/records/profile'
import type { Step } from '@/components/form/checks'
import { format, getLan, textsOf } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { formatDate } from '@/utils/date-format'
import { paperType } from '@/utils/identity-numbers'
import { modal, withLoading } from '@/utils/ModalsManager'
import { withTypeNames } from '@/utils/paper-names'
import { askAbout } from '@/utils/person-record'
import { numbersOfToday } from '@/utils/numbers-of-today'
import { retryOnce } from '@/utils/retry-once'
import type { SeatForm } from './seat'

const tip = textsOf('flight_order.tipsMessage')

/** Airports of 香港, 澳门 and 台湾: from the mainland people get there, and back, by permit as well. */
const NEAR = 'HKG MFM TPE TSA KHH RMQ TNN HUN KNH MZG'.split(' ')
const mayTakePermits = ({ flight }: SeatForm): boolean =>
  NEAR.includes(flight.takeoffPort) || NEAR.includes(flight.landingPort)
/** Where both ends count as abroad, the other one may be: of a ticket that is changed nobody knows. */
const isFromMainland = ({ search: { from, to } }: SeatForm): boolean =>
  !from.isNationalCity || !to.isNationalCity

const isPassport = ({ idType }: Partial<Certificate>): boolean => looseEqual(idType, paperType.passport)

/** Some papers have a word in place of a day: they never expire. */
function isGoodFor({ flight }: SeatForm, { expirationDate }: Partial<Certificate>): boolean {
  const lastDay = formatDate(expirationDate, 'yyyyMMdd')
  return !lastDay || lastDay >= flight.landingTime.slice(0, 8)
}

/** Who flies abroad does so by passport, under the name that stands there. */
export async function readPassports(form: SeatForm): Promise<void> {
  const cid = loginContext().loginOrgId
  const papers = await Promise.all(
    form.travelApplyUsers.map(async (one) => {
      const { userId } = one
      const [data, { mobilePhone = one.mobilePhone }] = await Promise.all([
        askAbout(one, () => read.getIdentificationByUserId({ userId, cid })),
        numbersOfToday(one),
      ])
      const paper = await paperFor(form, data?.identificationInfo ?? [])
      return { ...NOTHING, ...data?.userInfo, ...paper, userId, mobilePhone }
    }),
  )
  // What else is known of them may have come meanwhile.
  form.travelApplyUsers = form.travelApplyUsers.map((traveller, at) => ({ ...traveller, ...papers[at] }))
}
/** An application may tell of a passport beside the number of the identity card. */
const NOTHING = { idType: undefined, idTypeName: undefined, expirationDate: undefined }

async function paperFor(form: SeatForm, papers: readonly Certificate[]): Promise<Certificate | undefined> {
  const good = papers.filter((paper) => isGoodFor(form, paper))
  const passport = good.find(isPassport)
  const others = !passport && mayTakePermits(form) ? await withTypeNames(good) : []
  const permit = others.find(({ idTypeName }) => idTypeName.includes('通行证'))
  return passport ?? permit ?? papers.find(isPassport)
}

type Flying = Traveller & Papers['userInfo'] & Partial<Certificate> & { nationality?: string }

/** Surname and given name, as far as they are there. */
const namesIn = ({ cardEnglishName = '' }: Flying): string[] =>
  cardEnglishName.split('/').flatMap((name) => name.trim() || [])

/** What a traveller's papers lack, in words. */
function gapsOf({ userCnName, birthday, ...holder }: Flying): string[] {
  const name = textsOf('flight_order.passenger')
  return [
    userCnName ? '' : name('cnName'),
    ...(namesIn(holder).length ? [] : [name('enSurname'), name('enName')]),
    holder.nationality || holder.nationalityName ? '' : name('nation'),
    birthday ? '' : name('birth'),
  ].filter(Boolean)
}

/** Where a permit serves, any paper will do to book, but no ticket is made out without the number of one. */
const numberGapOf = ({ idNumber }: Flying): string => (isNullOrUndefined(idNumber) ? '护照或通行证' : '')

/** Without a good paper the airline takes nobody along, and keeps the fare. */
function paperGapOf(form: SeatForm, holder: Flying): string {
  if (!holder.idType) return getLan('passport')
  return isGoodFor(form, holder) ? '' : '有效期内的护照'
}

function findGaps(form: SeatForm) {
  const travellers = form.travelApplyUsers as Flying[]
  const mayHavePermits = mayTakePermits(form)
  const lacking = travellers.flatMap((one) => {
    const gaps = [...gapsOf(one), mayHavePermits ? numberGapOf(one) : paperGapOf(form, one)].filter(Boolean)
    return gaps.length ? { ...one, gaps } : []
  })
  const isUnsure = (one: Flying) => !!paperGapOf(form, one) || (!isPassport(one) && !isFromMainland(form))
  return {
    lacking,
    halfNamed: travellers.filter((one) => namesIn(one).length === 1),
    asked: mayHavePermits ? travellers.filter(isUnsure) : [],
  }
}

/** Whoever has said yes isn't asked the same again because something else was missing in the form. */
async function agrees(form: SeatForm, text: string, confirmText: string): Promise<boolean> {
  if (form.agreedTo?.includes(text)) return true
  const { confirm } = await modal.showConfirm(getLan('tips'), text, { confirmText })
  if (confirm) form.agreedTo = [...(form.agreedTo ?? []), text]
  return confirm
}

/** Some people have one name only. Of all others the airline takes nobody along whose ticket lacks the other. */
function haveOneName(form: SeatForm, people: readonly Flying[]): Promise<boolean> {
  const names = people.map((one) => `${one.userCnName}（${namesIn(one).join()}）`).join('、')
  const text = `${names}的英文姓名只有一项。护照上如另有姓或名，请先在【个人中心】-【证件信息】补全，否则无法登机。护照上是否确实只有这一项？`
  return agrees(form, text, '是，继续')
}

export const lackPassportData: Step<SeatForm> = async (form) => {
  if (!form.isInter) return undefined
  // They may have been completed since the form was opened.
  if (Object.values(findGaps(form)).flat().length) await withLoading(retryOnce(() => readPassports(form)))
  const { lacking, halfNamed, asked } = findGaps(form)
  if (lacking.length) return tellGaps(lacking)
  if (halfNamed.length && !(await haveOneName(form, halfNamed))) return 'told'
  if (!asked.length) return undefined
  const names = asked.map(({ userCnName }) => userCnName).join('、')
  const text = `${names}没有有效期内的护照。往返内地与香港、澳门、台湾可凭有效的通行证出行，前往其他地方须持护照。是否继续预订？`
  return (await agrees(form, text, '继续预订')) ? undefined : 'told'
}

/** Whoever is among them gets to the own papers; colleagues have to be asked. */
async function tellGaps(lacking: readonly (Flying & { gaps: string[] })[]): Promise<'told'> {
  const lines = lacking.map(({ userCnName = '', gaps }) =>
    format(tip('checkPassengerInfo'), [userCnName, gaps.join('、')]),
  )
  const text = lines.join('') + tip('maintainPassengerInfo')
  const isOwn = lacking.some(({ userId }) => looseEqual(userId, loginContext().userId))
  if (!isOwn) await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
  else if ((await modal.showConfirm(getLan('tips'), text, { confirmText: getLan('home.goSetting') })).confirm)
    await pageNav.navigateTo({ url: '/src/pages/package-my/card-info/card-info' })
  return 'told'
}
