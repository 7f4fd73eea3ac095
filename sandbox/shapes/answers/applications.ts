/*
 * Maps each request path to the shape of its answer, for applications from the first list down to
 * cancelling a trip. Small field sets are built first and spread into larger ones, which the two
 * exported tables then bind to paths. Several paths share one constant, so a change to it reaches
 * all of them: live and archived applications, orders and change logs are described alike.
 * Wrappers such as page, envelope and inOrder stand around the shared shape at the path where only
 * one path needs them. The constants are evaluated from top to bottom, so each must stand above
 * its first use.
 */
import {
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  resultEnvelope,
  sometimes,
  verdict,
  type Answers,
} from './notation.ts'

/**
 * Spread into the travellers of both the filed lists and the single application, so a name added
 * here is expected in both. The bookable lists don't use it: there just userCnName is listed
 * outright, and the same other names stand under sometimes.
 */
const traveller = fields(`
  userId userCnName rankId rankName mobilePhone idNumber costCenterId costCenterName sex personType
`)

/**
 * Kept as a bare string, not as fields, so that it can be spliced into a longer list of names:
 * `creditFraction ${papers}` becomes "creditFraction compName idType ..." before sometimes reads
 * it. Names must stay separated by white space, and one that is added here becomes optional in
 * both the bookable and the filed lists.
 */
const papers = 'compName idType idTypeName cardEnglishName passportId expirationDate nationalityName birthday'

/**
 * The part of a row that filed builds on. Bookable rows name changeReason, the two cities, reiType
 * and the requlation fields under sometimes instead, so the two sets can't simply be merged.
 */
const listed = {
  ...fields(`
    id userId applyType state reason changeReason startCity endCity startDate endDate travelType travelApplyNum reiType
    requlationId requlationName
  `),
}

/** What the home page and the pickers of the booking pages offer to book against. */
const bookable = {
  // Whoever is to book reads the application itself.
  ...fields(`
    id userId applyType state reason startDate endDate travelType travelApplyNum totalCount openBookFlight unFirstApproved
  `),
  ...sometimes(`
    changeReason startCity endCity reiType requlationId requlationName billType travelTypeId transportation
    startCityCode endCityCode startParentCityCode endParentCityCode endVillage retreatStartTime retreatEndTime
    retreatScopeName productSpec cityType isNzApply
  `),
  travelApplyUsers: {
    ...fields('userCnName'),
    ...sometimes(`
      userId rankId rankName mobilePhone idNumber costCenterId costCenterName sex personType creditFraction ${papers}
    `),
  },
}

/**
 * One paged shape for three paths: the list with parameters, the history and the list by relation.
 * A field that just one of them lacks has to move to sometimes for all three, or that path needs a
 * shape of its own. Spreads are merged from left to right, so a name repeated in a later one
 * replaces the earlier entry.
 */
const filed = page(
  inOrder({
    ...listed,
    ...fields(`
      cid totalCount totalDate travelTypeSpot startVillage endVillage orderReimburseStatus isConfirmed isCanceledTrip
    `),
    travelApplyUsers: { ...traveller, ...sometimes(`creditFraction ${papers}`) },
  }),
)

/**
 * A single application, the same whether it is read by either of the two current paths, from the
 * archive or, inside an envelope, as a quick copy. A name with a bar, such as taskNumber|taskCode,
 * is one entry with two spellings, so splitting it would ask for two fields. When a name moves
 * from fields to sometimes, take it out of the first list, since the later spread would otherwise
 * silently decide. The shares in travelApplyDetail need inOrder because their position carries
 * meaning.
 */
const application = {
  ...fields(`
    id cid applyType billType state travelApplyNum userId userCnName travelerMobilePhone|userMobilePhone createDate
    reason remark changeReason startDate endDate startTime endTime totalDate travelTypeSpot reimburseType travelTypeId travelType
    startCity endCity startCityCode endCityCode startParentCityCode endParentCityCode startVillage endVillage
    transportation traTools rideTypes travelRangeYN businessTripRange dispatchStatus dispatchType openBookFlight isEmergency
    requlationId requlationName retreatStartTime retreatEndTime retreatScopeCode retreatScopeName productSpec
    isCostShare reiType costItemID costItemName
    taskName taskNumber|taskCode businessSubcateName businessSubcateCode costBelongName costBelongCode
    costOrgName costOrgCode expTypeName expTypeCode famProjectName famProjectNumber expenditureType wbsId wbsName projectCode projectName
    innerOrderNum innerOrderName subItemId subItemName equipmentUnitId equipmentUnitName profitCenterId profitCenterName
    flgid budgetPeriod fszNum fail faname caption budgetTypeId budgetType
    estimatedAirfare estimatedHotelCost estimatedTrainFare estimatedAllowance
    financialAttributes businessActivityCode businessActivityName contractId contractName
  `),
  ...sometimes(`
    cname costCenterName travelUserId travelUserCnName cityType isNzApply isCanceledTrip isConfirmed orderReimburseStatus
  `),
  user: { ...fields('userId userCnName'), ...sometimes('compName') },
  travelApplyUsers: {
    ...traveller,
    ...fields('id travelApplyId lastName'),
    ...sometimes('creditFraction chaibiaoDiscount'),
  },
  /** The first share names the cost centre that decides about budget and approval. */
  travelApplyDetail: inOrder(fields('travelApplyId costCenterId costCenterName percent userId')),
  travelApplyRouteCities: fields('cid code name parentCode parentName showName serialNumber'),
}

/**
 * Shared by the current and the archived orders of an application. The path for all orders has a
 * much smaller shape of its own, id and reimburseStatus, so what is added here doesn't reach it.
 */
const orderOfApplication = {
  ...fields(`
    type typeId id cid billId applyId orderNum orderStatus aprvStatus reimburseStatus refundOrderId refundType refundDate
    userId replaceUserId userOtherId userCnName startDate endDate startCity endCity airlineName flightNum orderTitle
    costType costTypeId totalAmount orderData
  `),
  ...sometimes('checkRefundFee'),
}

/**
 * Order matters on two levels, for the changes of a page and for the items within each change,
 * hence the two inOrder calls. The current log and the archived one both use this, so both are
 * described as paged and inside a result envelope.
 */
const changes = resultEnvelope(
  page(
    inOrder({
      ...fields('id changeDate changeStatus changeStatusText'),
      changeItemList: inOrder(
        fields('changeItemName changeTypeId changeTypeText changeBeforeVal changeAfterVal'),
      ),
    }),
  ),
)

/** Applications of all kinds: lists, one of them, and what belongs to it. */
export const applications: Answers = {
  '/travel/travelApply/getTravelApplyListForHomePage': inOrder(bookable),
  '/travel/travelApply/getTravelApplyListWithParam': filed,
  '/travel/travelApply/getHistoryTravelApplyList': filed,
  '/travel/travelApply/getTravelApplyListByRelation': filed,
  '/travel/travelApply/getTravelApplyCount': 'value',
  '/travel/travelApply/getTravelApply': application,
  '/travel/travelApply/getTravelApplyById': application,
  '/travel/travelApply/getArchiveTravelApply': application,
  '/travel/travelApply/quickCopyApplyInfo': perhapsEnvelope(envelope(application)),
  '/travel/travelApply/getTravelApplyUsers': fields('id userId userCnName'),
  '/travel/travelApply/getOrderListByApplyId': orderOfApplication,
  '/travel/travelApply/getArchiveOrderListByApplyId': orderOfApplication,
  '/travel/travelApply/getAllOrderListByApplyId': fields('id reimburseStatus'),
  '/travel/travelApply/countCompanyBillItemByOrderId': envelope('value'),
  '/travel/travelApply/getChangeLog': changes,
  '/travel/travelApply/getArchiveChangeLogPage': changes,
  '/travel/travelApply/applyFileIsExist': verdict,
  '/travel/flight/queryAttachmentImage': fields('id url orginalFilePath orderType'),
  '/travel/base/deletePicture': resultEnvelope('value'),
}

/**
 * For steps that answer with a code and a message. Neighbouring steps look alike but differ in
 * spelling: cancelBill has just msg, takeSnapshot has code and msg, and the judge paths have
 * message without a code. Check the names before replacing one of those with this constant.
 */
const refusal = fields('code message')

/** Filing, changing and ending an application. */
export const applicationSteps: Answers = {
  '/travel/travelApply/judgeEvectionApply': fields('message'),
  '/travel/travelApply/judgeEditApply': fields('message'),
  '/travel/travelApply/submitTravelBill': fields('id message'),
  '/travel/travelApply/submitBill': fields('id message'),
  '/travel/travelApply/updateTravelApply': refusal,
  '/travel/travelApply/deleteTravelApplyById': refusal,
  '/travel/travelApply/getConfirmOrderByApplyId': envelope('value'),
  '/travel/travelApply/revokeBill': refusal,
  /** A sentence alone refuses; whatever else comes means that the change is cancelled. */
  '/travel/travelApply/changeCancelBill': 'value',
  '/travel/travelApply/cancelBill': fields('msg'),
  '/travel/travelApply/cancelTrip': refusal,
  '/travel/travelApply/takeSnapshot': fields('code msg'),
  '/travel/travelApply/deleteSnashotByApplyId': refusal,
}
