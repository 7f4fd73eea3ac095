/*
 * Describes the questions of a travel application as lists of rows, each with its label, the text
 * it shows, when it is shown and how a new answer is got. The choosers written here wait for a
 * page or an action sheet and then change the form they were given; without a usable answer they
 * leave it as it was. Whether a question is asked is worked out from the form, which carries the
 * company's settings. Some of these conditions are exported, because `record.ts` has to leave out
 * of the record what wasn't asked.
 */
import { sysConfigTravel } from '@env/index'
import { read } from '@/api/read'
import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { pageIn, type PageIn } from '@/platform/routes'
import { isOfFirm, loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { answers, datesText, placeText, showTotalDate, isChange, type ApplyForm } from './apply-form'
import { budgetRows } from './budget'
import { chooseDates } from './dates'
import { choosePlace, chooseRouteCities, type Side } from './places'
import { travelItemRows } from './travel-items'
import { chooseTravelType } from './travel-type'

type Row = FormRow<ApplyForm>

const of = lazyTextsOf('travel_apply')
const ofChange = lazyTextsOf('travel_apply_change')
const tip = lazyTextsOf('travel_apply.tipsMessage')
const PAGES = '/src/pages/package-travel'
const pageOf = pageIn(PAGES)

/** Fields that hold a text, and take another one from a page of their own. */
type TextField = {
  /**
   * Fields whose type is a string keep their name, others become `never` and drop out of the
   * union. Naming a field without text in `chosenOn` is therefore a type error. `-?` keeps
   * optional fields from adding undefined.
   */
  [Field in keyof ApplyForm]-?: ApplyForm[Field] extends string ? Field : never
}[keyof ApplyForm]

/** One text, chosen on a page that is told the one before. */
const chosenOn =
  (page: PageIn<typeof PAGES>, field: TextField, parameter: string = field) =>
  async (form: ApplyForm): Promise<void> => {
    // An empty or missing answer keeps the old text, so a field can't be emptied this way.
    // `parameter` is for pages that know the old value by another name: `orderFlight` is handed
    // over as `activeOrderFlight`.
    form[field] = (await pick<string>(pageOf(page), { [parameter]: form[field] })) || form[field]
  }

/**
 * These texts are typed in the row itself, so there is a `write` and no `choose`.
 */
const typedLines = (field: 'reason' | 'remark'): Pick<Row, 'text' | 'write' | 'keyboard' | 'maxlength'> => ({
  text: (form) => form[field],
  write: (form, text) => (form[field] = text),
  keyboard: 'lines',
  maxlength: 200,
})

/** Where costs depend on how far from home a trip leads, which is known of one province only. */
const isRangeAsked = ({ settings }: ApplyForm): boolean =>
  settings.isOpenAutoReimburesement && settings.provinceValue.includes(sysConfigTravel.homeRegion.province)
/**
 * The configuration and the company's setting must both agree. The writer of `projectSelectItem`
 * in `record.ts` asks this too, so a project chosen earlier isn't sent once the row is gone.
 */
export const isProjectAsked = ({ settings }: ApplyForm): boolean =>
  sysConfigTravel.asksForProject && settings.isOpenProjectManage
/**
 * The switch alone isn't enough: with an empty list there would be nothing to choose for a
 * required row.
 */
export const areResourcesAsked = ({ settings }: ApplyForm): boolean =>
  settings.isShowBookResources && settings.resources.names.length > 0
/** Some clients' people, whichever edition they use, say what is to be booked even where their company doesn't ask for it. */
export const areResourcesAskedAnyway = (form: ApplyForm): boolean =>
  areResourcesAsked(form) || (isOfFirm('dv', 'vobn') && form.settings.resources.names.length > 0)
/**
 * The emergency switch counts only together with credit control; by itself it shows nothing.
 */
export const isEmergencyAsked = ({ settings }: ApplyForm): boolean =>
  settings.isOpenCreditAuditControl && settings.creditControlEmergencyTravel

/**
 * Serves both ends of the trip, as `side` makes up the names: 'start' gives the row `startCity`,
 * which shows `startCity` and `startVillage`.
 */
const placeRow = (side: Side): Row => ({
  name: `${side}City`,
  label: of(`${side}CityLabel`),
  isRequired: true,
  missing: tip(`${side}CityTips`),
  text: (form) => placeText(form[`${side}City`], form[`${side}Village`]),
  choose: (form) => choosePlace(form, side),
})

/** These rows as a kind wants them, by their names; `false` leaves one out. */
export const adaptRows = (rows: readonly Row[], changes: Record<string, Partial<Row> | false>): Row[] =>
  rows.flatMap((row) => {
    // A name without a change gives undefined, which spreads to nothing, so the row comes through
    // as an equal copy. A partial row overrides only the properties it names, and a change for a
    // name that no row has is without effect.
    const change = changes[row.name]
    return change === false ? [] : { ...row, ...change }
  })

/** What every trip is asked for: why, when and where. */
export const tripRows = (applyType: number): Row[] => [
  {
    name: 'reason',
    label: ofChange('reason'),
    isRequired: true,
    missing: tip('reasonTips'),
    placeholder: of('reasonPlaceholder'),
    ...typedLines('reason'),
  },
  {
    name: 'tripSelectItem',
    label: of('tripTypeLabel'),
    isShown: ({ isShowTravelType }) => isShowTravelType,
    isRequired: true,
    missing: tip('tripSelectTips'),
    text: ({ tripSelectItem }) => tripSelectItem?.paramValue ?? '',
    // The one use of `applyType`, and the reason why these rows come from a function while the
    // other lists are constants.
    choose: (form) => chooseTravelType(form, applyType),
  },
  {
    name: 'dates',
    label: of('datesLabel'),
    isRequired: true,
    missing: tip('dateTips'),
    text: datesText,
    detail: showTotalDate,
    choose: chooseDates,
  },
  placeRow('start'),
  placeRow('end'),
  {
    name: 'selectedRouteCity',
    label: ofChange('routeCity'),
    isShown: ({ settings }) => settings.isShowRouteCity,
    // `name` stands in for a city without a `showName`.
    text: ({ selectedRouteCity }) =>
      selectedRouteCity.map(({ showName, name }) => showName ?? name).join('、'),
    choose: (form) => chooseRouteCities(form),
  },
]

/** What some companies want to know besides. */
export const companyRows: Row[] = [
  {
    name: 'selectedResources',
    // An empty label gives way to the general text, hence `||`. It is a function because the
    // settings belong to the form and aren't known when the list is built.
    label: ({ settings }) => settings.resources.label || getLan('travel_apply_change.bookResources'),
    isShown: areResourcesAsked,
    isRequired: true,
    missing: tip('resourcesTips'),
    text: ({ selectedResources }) => selectedResources,
    choose: async (form) => {
      const { selectedResources, settings } = form
      // The page expects other names for these two than the settings have.
      const { names: resourcesList, label: resourcesNavBarTitle } = settings.resources
      const chosen = await pick<string>(pageOf('select-resources'), {
        selectedResources,
        resourcesList,
        resourcesNavBarTitle,
      })
      // The answer is one text, its names separated by '、' as `record.ts` expects when it writes
      // `transportation`. An empty one keeps the former choice.
      if (chosen) form.selectedResources = chosen
    },
  },
  {
    name: 'selectedTraTools',
    label: of('traToolsLabel'),
    // New applications name the resources instead.
    isShown: (form) => form.settings.isShowBookResources && isChange(form) && !!form.stored?.traTools,
    // The tools are held with the record's commas and get '、' only for display, unlike
    // `selectedResources`, which holds '、' itself.
    text: ({ selectedTraTools }) => selectedTraTools.replaceAll(',', '、'),
    choose: chosenOn('select-tratools', 'selectedTraTools'),
  },
  {
    name: 'selectedRange',
    label: ofChange('travelRange'),
    isShown: isRangeAsked,
    isRequired: true,
    missing: tip('selectedRangeTips'),
    text: ({ selectedRange }) => selectedRange,
    choose: chosenOn('select-range', 'selectedRange'),
  },
  {
    name: 'businessTripRange',
    // Where both are asked for, one name would stand for two answers.
    label: (form) => (isRangeAsked(form) ? '出差区域' : getLan('travel_apply_change.travelRange')),
    isShown: ({ settings }) => settings.isShowBusinessTripRange,
    isRequired: true,
    missing: tip('selectedRangeTips'),
    text: ({ businessTripRange }) => businessTripRange,
    choose: chosenOn('business-tip-range', 'businessTripRange'),
  },
  {
    name: 'dispatchType',
    label: ofChange('sendCar'),
    isShown: ({ settings }) => settings.isShowSendCar,
    // An empty `dispatchType` means that no car is wanted, and is shown with the same words that
    // `chooseCar` offers first.
    text: ({ dispatchType }) => dispatchType || answers.no,
    choose: chooseCar,
  },
  {
    name: 'orderFlight',
    label: tip('isOrderFlightLabel'),
    isShown: ({ settings }) => settings.isShowOrderFlight,
    isRequired: true,
    missing: tip('selectOrderFlightTips'),
    text: ({ orderFlight }) => orderFlight,
    choose: chosenOn('select-flight-way', 'orderFlight', 'activeOrderFlight'),
  },
  {
    name: 'isEmergencyTravel',
    label: of('isEmergencyTravel'),
    isShown: isEmergencyAsked,
    text: ({ isEmergencyTravel }) => isEmergencyTravel,
    choose: chosenOn('select-emergency-travel', 'isEmergencyTravel', 'activeEmergencyTravel'),
  },
]

/** What the travel type wants to know: for the accounts, and of the budget that pays. */
export const costRows: Row[] = [
  ...travelItemRows,
  {
    name: 'projectSelectItem',
    label: of('projectLabel'),
    isShown: isProjectAsked,
    isRequired: true,
    missing: tip('selectProjectTips'),
    text: ({ projectSelectItem }) => projectSelectItem?.name ?? '',
    choose: async (form) => {
      // Travel type and cost centres go along with the project chosen so far; the page knows the
      // shares as `costCenterList`.
      const { projectSelectItem, tripSelectItem, costShareList: costCenterList } = form
      const params = { projectSelectItem, tripSelectItem, costCenterList }
      const project = await pick<ApplyForm['projectSelectItem']>(pageOf('select-project'), params)
      // A project without a name is ignored: the row would show nothing for it, and `record.ts`
      // wouldn't read it back.
      if (project?.name) form.projectSelectItem = project
    },
  },
  ...budgetRows,
]

/**
 * Not required, so a remark may stay empty.
 */
export const remarkRows: Row[] = [{ name: 'remark', label: ofChange('remark'), ...typedLines('remark') }]

/**
 * A function declaration, so that `companyRows` can name it although it stands further down.
 */
async function chooseCar(form: ApplyForm): Promise<void> {
  const query = { cid: loginContext().loginOrgId, paramName: 'TRAVEL_USE_CAR_TYPE' }
  const types = await withLoading(read.getUseCarType(query))
  // `answers.no` takes index 0 and the company's types follow from 1. Where no list arrives, it is
  // the only entry.
  const itemList = [answers.no, ...(types ?? []).map(({ paramValue }) => paramValue)]
  const at = await modal.showActionSheet({ itemList })
  // With two types, index 2 takes the second of them, index 0 clears the field, and a negative
  // index, when the sheet is closed without a choice, changes nothing.
  if (at >= 0) form.dispatchType = at ? itemList[at]! : ''
}
