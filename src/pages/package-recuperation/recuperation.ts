/*
 * Describes the application for a recuperation stay to the shared application form: its rows,
 * added fields, checks, and the orders that belong to it. Choosing the stay's days or the province
 * derives the matching package again, and the days of the journey are chosen with the stay at
 * hand. `fields` translate between the form and the stored record, and `complete` adds what has to
 * be requested first. Since each part can still be changed on its own, the checks compare stay,
 * package and journey once more.
 */
import { read } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { ProductSpec, Province } from '@/api/records/recuperation'
import { answers, isChange, type ApplyForm } from '@/components/application/apply-form'
import { applyKind, ofNew, type Submission } from '@/components/application/apply-kind'
import { chooseDates } from '@/components/application/dates'
import { choosePlace } from '@/components/application/places'
import { keptAs } from '@/components/application/record'
import { adaptRows, companyRows, remarkRows, tripRows } from '@/components/application/rows'
import { lacksTravelTypes, tripSteps } from '@/components/application/steps'
import { chooseCity, cityKind } from '@/components/city/city'
import { chooseDays } from '@/components/date/choose-days'
import type { Step } from '@/components/form/checks'
import type { FormRow } from '@/components/form/rows'
import { format, getLan, lazyTextsOf } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { pick } from '@/platform/pick'
import { applyType, billTypeTravel, orderTypeId } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { compDate, getNowFormatDate } from '@/utils/DateUtil'
import { periodText } from '@/utils/day-text'
import { modal, withLoading } from '@/utils/ModalsManager'
import { readProvinces, readSpecs } from './offer'
import { daysOf, isHome, objectionToStay, placeOf, places, specFor, specOf, type Place } from './stay'

/**
 * Days are bare texts such as 2027-05-08, empty until chosen. Comparing them with `<` and `>`
 * relies on that form.
 */
interface Recuperation {
  /** The stay at the house; the way there and back may take further days. */
  stayStart: string
  stayEnd: string
  /** `place`: as it was approved; else it follows from the company's own province. */
  province: { id: Id; name: string; place?: Place } | undefined
  /**
   * Undefined while nothing is chosen, and again when the offered packages can't be read.
   */
  spec: ProductSpec | undefined
}
type Form = ApplyForm & Recuperation

const of = lazyTextsOf('recuperation')
const tip = lazyTextsOf('recuperation.tipsMessage')
const stayOf = ({ stayStart: start, stayEnd: end }: Form) => ({ start, end })

/**
 * Place and name joined by a hyphen, such as "省内-河北". This is also how the record stores them, so
 * `fields.province.read` has to split them the same way.
 */
const provinceText = (form: Form): string => (form.province ? `${placeIn(form)}-${form.province.name}` : '')
/**
 * The place is worked out at each call unless it was stored, so settings that arrive after the
 * province still count.
 */
const placeIn = ({ province, settings }: Form): Place | undefined =>
  province && (province.place ?? placeOf(province, settings.provinceValue))

// ---- choosing ----

/** How long people stay decides what they may book, unless there is nothing of that length. */
async function deriveSpec(form: Form): Promise<void> {
  // A failed read also clears the package chosen before, which might not suit the new days or
  // province.
  const specs = await readSpecs().catch(() => undefined)
  // Not knowing what is offered, people choose it themselves.
  form.spec = specs && specFor(daysOf(stayOf(form)), placeIn(form) ?? places.inside, specs)
}

function objectionToLength(form: Form, { start, end }: { start: string; end: string }): string | undefined {
  // A limit counts only if it is switched on and above 0.
  const { isLengthLimited, limitMaximumDays: most } = form.settings
  const days = compDate(start, end)
  // Reaching the limit is already too much: with a limit of 3, a `compDate` result of 2 passes and
  // 3 is refused.
  return isLengthLimited && most > 0 && days > 0 && days >= most
    ? format(getLan('travel_apply_change.canTakeApplyDayLimition'), [String(most)])
    : undefined
}

async function chooseStay(form: Form): Promise<void> {
  const today = getNowFormatDate()
  // When an application is changed after its stay began, the calendar has to start at that first
  // day, or the existing stay couldn't be kept. If it began on the 8th and today is the 9th, a
  // change may start from the 8th, but a new application only from the 9th.
  const hasBegun = isChange(form) && !!form.stayStart && form.stayStart < today
  const days = await chooseDays(stayOf(form), {
    first: hasBegun ? form.stayStart : today,
    // The rules of the stay itself speak first; the company's limit is asked only if they have
    // nothing to say.
    objection: (chosen) => objectionToStay(chosen) ?? objectionToLength(form, chosen),
  })
  // Leaving the calendar without a choice changes nothing, not even a package picked by hand.
  if (!days) return
  // Both days must be in the form before `deriveSpec`, which reads them from there.
  Object.assign(form, { stayStart: days.start, stayEnd: days.end })
  await deriveSpec(form)
}

async function chooseProvince(form: Form): Promise<void> {
  const { province: before } = form
  const page = '/src/pages/package-recuperation/select-province/select-province'
  const chosen = await pick<Province>(page, { selectRecuperateRange: before }, readProvinces)
  if (!chosen) return
  const { id, name } = chosen
  // The destination was picked within the former province, so it is emptied when the province's
  // name changes. Picking the same one again keeps it.
  if (before && before.name !== name)
    Object.assign(form, { endCity: '', endVillage: '', endCityCode: '', endParentCityCode: '' })
  // Deliberately without `place`: a newly chosen province follows the company's settings, not the
  // place stored with the earlier one. It is set before `deriveSpec`, which needs to know where it
  // lies.
  form.province = { id, name }
  await deriveSpec(form)
}

async function chooseSpec(form: Form): Promise<void> {
  const page = '/src/pages/package-recuperation/select-specification/select-specification'
  const params = { selectedSpecification: form.spec, provinceType: placeIn(form) }
  // Going back without a choice yields nothing, and the former package stays.
  form.spec = (await pick<ProductSpec>(page, params, readSpecs)) ?? form.spec
}

/** The destination lies in the province. */
async function chooseDestination(form: Form): Promise<void> {
  const { province } = form
  // The form keeps only the id and name of a province, while the list of cities needs its code, so
  // the province is looked up again.
  const known = province && (await withLoading(readProvinces())).find(({ id }) => looseEqual(id, province.id))
  // Without a province, or without a code for it, people are told to choose one and no list of
  // cities opens.
  if (!known?.code) return modal.showToast(getLan('recuperation.recuperateRangeSelect'))
  const provinceCode = String(known.code)
  return choosePlace(form, 'end', () => chooseCity({ typeId: cityKind.any, provinceCode }))
}

// ---- the form ----

const stayRows: FormRow<Form>[] = [
  {
    name: 'stay',
    label: of('recuperateDate'),
    isRequired: true,
    missing: tip('dateTips'),
    text: (form) => (form.stayStart ? periodText(form.stayStart, form.stayEnd) : ''),
    detail: (form) =>
      form.stayStart
        ? getLan('travel_apply.totalText') + daysOf(stayOf(form)) + getLan('travel_apply.dayText')
        : '',
    choose: chooseStay,
  },
  {
    name: 'province',
    label: of('recuperateRangeLabel'),
    isRequired: true,
    missing: tip('recuperateRangeTips'),
    text: provinceText,
    choose: chooseProvince,
  },
  {
    name: 'spec',
    label: of('productSpecificationsLabel'),
    isRequired: true,
    missing: tip('productSpecificationsTips'),
    text: ({ spec }) => spec?.name ?? '',
    choose: chooseSpec,
  },
]

/**
 * Both rows are taken from the company's usual ones and adapted below so that at most one of them
 * is shown.
 */
const resourceRows = companyRows.filter(({ name }) => ['selectedResources', 'orderFlight'].includes(name))
/** Where people say what is to be booked, that is the answer; elsewhere they are asked for flights alone, as on other forms. */
const takesFlights = ({ selectedResources, orderFlight }: ApplyForm): boolean =>
  selectedResources
    ? selectedResources.split('、').includes(getLan('select_resources.resourcesFlight'))
    : orderFlight === answers.yes
/** When people stay comes first; the way there follows from it. */
const wayRows = ['startCity', 'endCity', 'dates', 'tripSelectItem'].map((wanted) =>
  tripRows(applyType.recuperation).find(({ name }) => name === wanted)!,
)

/**
 * This row only opens the policy. It holds no value, so its text stays empty; consent is asked for
 * by `disagrees` on submission.
 */
const agreementRow: FormRow<Form> = {
  name: 'agreement',
  label: of('serviceAgreement'),
  placeholder: '查看',
  text: () => '',
  choose: () => pageNav.navigateTo({ url: '/src/pages/package-recuperation/policy/policy' }),
}

// ---- checks ----

const lacksResources: Step<Submission<Form>> = ({ form }) =>
  form.settings.isShowBookResources &&
  !form.selectedResources && {
    text: getLan('common.pleaseSelect') + getLan('recuperation.resourcesLabel'),
    field: 'selectedResources',
  }

/**
 * The checks go from the stay itself to its package and then to the journey, so people hear of the
 * first cause and are led to that field.
 */
export const breaksStayRules: Step<Pick<Submission<Form>, 'form'>> = ({ form }) => {
  const { stayStart, stayEnd, startDate, endDate, spec } = form
  const objection = objectionToStay(stayOf(form))
  if (objection) return { text: objection, field: 'stay' }
  // A missing package fails here too, as its undefined length equals no number of days.
  if (spec?.days !== daysOf(stayOf(form)))
    return { text: getLan('recuperation.checkTimeAndProductTip'), field: 'spec' }
  // The journey must enclose the stay, and the same day at either end is enough. For a stay from
  // the 8th to the 9th, a journey from the 7th to the 9th passes, but one that starts on the 9th
  // is refused. Only the day part of the journey's dates is compared.
  return (
    (startDate.slice(0, 10) > stayStart || endDate.slice(0, 10) < stayEnd) && {
      text: getLan('recuperation.checkTravelTimeTip'),
      field: 'dates',
    }
  )
}

/** The calendar accepted it on another day. */
const isStayOver: Step<Pick<Submission<Form>, 'form'>> = ({ form: { stayStart } }) =>
  !!stayStart &&
  stayStart < getNowFormatDate() && {
    text: getLan('travel_apply_change.dateMoreThanToday'),
    field: 'stay',
  }

/** Whoever has agreed isn't asked again while the form is open. */
const agreed = new WeakSet<ApplyForm>()
const disagrees: Step<Submission<Form>> = async ({ form }) => {
  // The form object itself is the key, so a copy of it would be asked again. The weak set doesn't
  // keep closed forms in memory.
  if (agreed.has(form)) return undefined
  const { confirm } = await modal.showConfirm(
    getLan('tips'),
    getLan('recuperation.tipsMessage.acceptPolicyTips'),
    {
      confirmText: getLan('recuperation.agreeAndSubmit'),
      cancelText: getLan('recuperation.disagree'),
    },
  )
  // The dialog has already said everything, so this stops the submission without another message.
  if (!confirm) return 'told'
  agreed.add(form)
  return undefined
}

/** A bare day in the form, whether the platform adds a time or not. */
const dayKeptAs = (name: 'retreatStartTime' | 'retreatEndTime') => ({
  ...keptAs(name),
  // "2027-05-08 00:00:00" becomes "2027-05-08", and a missing day becomes an empty text. With a
  // time left on, a comparison with a bare day would go wrong. It stands after the spread to
  // replace the reading that comes with `keptAs`.
  read: (stored: TravelApply) => (stored[name] ?? '').slice(0, 10),
})

/** A stay at the company's expense, in which people recover: so many days a year, over a weekend, in one province. */
export const recuperation = applyKind<Recuperation>({
  applyType: applyType.recuperation,
  title: 'recuperation.navBarTitle',
  detailsTitle: 'recuperation.navBarTitleApplyDetail',
  hasNotice: false,
  rows: [
    stayRows,
    [
      ...adaptRows(wayRows, {
        startCity: { missing: tip('startCityTips') },
        endCity: { missing: tip('endCityTips'), choose: (form) => chooseDestination(form as Form) },
        dates: {
          label: of('realTravelTimeLabel'),
          missing: tip('realDateTips'),
          // The stay is taken from the form at each opening, so a later change to it counts here.
          choose: (form) => chooseDates(form, undefined, stayOf(form as Form)),
        },
      }),
      ...adaptRows(resourceRows, {
        orderFlight: {
          // If a company has switched on both, the list of resources wins and the question about
          // flights is hidden, in line with `takesFlights`.
          isShown: ({ settings }) => settings.isShowOrderFlight && !settings.isShowBookResources,
        },
        selectedResources: {
          label: of('resourcesLabel'),
          // The row isn't marked as required, because `lacksResources` among the checks asks for
          // it.
          isShown: ({ settings }) => settings.isShowBookResources,
          isRequired: false,
          choose: async (form) => {
            // The choice comes back as one text, which `takesFlights` splits at "、" and searches
            // for the name of flights: "火车、飞机" allows them, "火车" alone doesn't.
            const chosen = await pick<string>('/src/pages/package-travel/select-resources/select-resources', {
              selectedResources: form.selectedResources,
              resourcesList: [
                getLan('select_resources.resourcesFlight'),
                getLan('select_resources.resourcesTrain'),
              ],
              resourcesNavBarTitle: getLan('recuperation.resourcesLabel'),
              resourceTip: getLan('recuperation.recuperateResourceTip'),
            })
            if (chosen) form.selectedResources = chosen
          },
        },
      }),
    ],
    [...remarkRows, agreementRow],
  ],
  usualType: '疗休养',
  forgivesConsumption: true,
  travellers: {
    stay: true,
    title: 'recuperation.travelerLabel',
    page: {
      fromPage: 'recuperateApply',
      canSelectMaxCount: 1,
      isSelectRecuperationTraveler: true,
      // A getter looks the text up when it is read, not when this object is built.
      get navBarTitle() {
        return getLan('recuperation.navBarTitleSelectTraveler')
      },
      get placeholderTip() {
        return getLan('recuperation.navBarTitleSelectTravelerPlaceholder')
      },
    },
  },
  confirmation: {
    subtitles: [
      'travel_apply_confirm.subTitleShareRecuperate',
      'travel_apply_confirm.subTitleNotShareRecuperate',
    ],
    notice: 'travel_apply_confirm.shareTipsRecuperation',
  },
  // The empty texts and undefined values mean "not chosen yet", which the rows and checks test
  // for.
  begin: () => ({
    reason: '疗休养申请单',
    startDate: '',
    endDate: '',
    stayStart: '',
    stayEnd: '',
    province: undefined,
    spec: undefined,
    isUnbudgeted: true,
    isByDay: true,
  }),
  fields: {
    stayStart: dayKeptAs('retreatStartTime'),
    stayEnd: dayKeptAs('retreatEndTime'),
    province: {
      // It needs the whole form, because the place may follow from the settings. Without a
      // province both entries are written empty.
      write: (province, form) => ({
        retreatScopeName: provinceText(form),
        retreatScopeCode: province?.id ?? '',
      }),
      read: ({ retreatScopeName = '', retreatScopeCode: id = '' }) => {
        // Only the first hyphen separates the place, so a name that contains one survives: "a-b-c"
        // gives the place "a" and the name "b-c". A text without a hyphen yields no province.
        const [place, ...name] = retreatScopeName.split('-')
        return name.length ? { id, name: name.join('-'), place: place as Place } : undefined
      },
    },
    spec: {
      write: (spec) => ({ productSpec: spec?.id ?? '' }),
      // Reading can't wait for a request, so the package is looked up here without the offered
      // ones; `complete` does it again with them.
      read: ({ productSpec }) => specOf(productSpec ?? ''),
    },
  },
  // Returns just the fields to fill in, depending on whether the application is stored or new.
  async complete(form) {
    const { stored, settings } = form
    // For a stored application only the package is looked up. Its province keeps the place it was
    // approved with.
    if (stored) return { spec: specOf(stored.productSpec ?? '', await readSpecs()) }
    // A new form starts with the company's own province only if the settings both allow it and
    // name one; otherwise the provinces aren't even requested.
    const home = settings.isOpenProvince && settings.provinceValue
    const province = home ? (await readProvinces()).find((province) => isHome(province, home)) : undefined
    return province ? { province: { id: province.id, name: province.name } } : {}
  },
  async readOrders({ userId, travelApplyNum, travelApplyUsers = [] }) {
    // Without a number there is nothing to ask for, so no request is made.
    if (!travelApplyNum) return []
    const query = { travelApplyNumList: [travelApplyNum] }
    const stays = (await read.recuperationOrderListOfApply(query))?.rows ?? []
    // The spread comes first so that the values below replace those of the stay. With an
    // application by user 1 for user 2, a stay without owners gets 1 and 2, while one that names
    // user 4 keeps it. The first traveller is enough, as the form lets people select one at most.
    return stays.map((stay) => ({
      ...stay,
      cid: stay.id,
      billId: stay.id,
      type: billTypeTravel.recuperateOrderRefundApprove,
      // It stands as a hotel's order does, and somebody agreed to it with the application.
      typeId: orderTypeId.hotel,
      aprvStatus: 1,
      orderTitle: stay.tourismName,
      startDate: stay.checkinDate,
      endDate: stay.checkoutDate,
      // Some platforms don't say whose it is, and then everybody who sees it could give it back.
      userId: stay.userId ?? userId,
      replaceUserId: stay.replaceUserId ?? travelApplyUsers[0]?.userId,
    }))
  },
  /** There is nothing to choose about the accounts: what pays is what its expense item belongs to. */
  extra(form) {
    // The expense item's account is written only when no cost centre was chosen separately.
    // Without an item, both of its entries are empty texts.
    const { selectedCostBelong, expenseSelectItem } = form.currFormData
    const { costBelongCode = '', costBelongName = '' } = expenseSelectItem ?? {}
    return {
      rideTypes: '',
      expenditureType: '',
      openBookFlight: takesFlights(form) ? 1 : 0,
      ...(!selectedCostBelong?.costCenterCode && { costBelongCode, costBelongName }),
    }
  },
  // Its usual type may belong to other applications: then there is none to choose, and none is missing.
  steps: tripSteps.filter((step) => step !== lacksTravelTypes),
  checks: [ofNew(lacksResources), breaksStayRules, ofNew(disagrees)],
  lapses: [isStayOver],
})
