import {
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  perhapsText,
  resultEnvelope,
  sometimes,
  type Answers,
} from './notation.ts'
import { costLine, receiver } from './records/trip-costs.ts'

// A trip as a whole may be on its way to finance, or only the costs of one traveller.
const push = fields('pushStatus pushRejectReason pushAccountType')

/** Trips whose costs are handed over to finance, and those that have been. */
export const pushes: Answers = {
  '/travel/travelApply/getNoPushApplyPage': perhapsEnvelope(
    resultEnvelope(
      perhapsText(
        page({
          ...push,
          ...fields(`
          applyId applyReason startTime endTime typeId travelTypeName userId appointManId totalAmount screenshot`),
          settingList: fields(
            'IS_MERGE_PUSH_ACCOUNT IS_TRAVEL_BUDGET_PRE_CONTROLLED IS_ACCOUNT_AUTOPASST_CONTROL',
          ),
          agentUserList: receiver,
          applyUserList: {
            ...push,
            ...fields('userId userCnName mobilePhone status'),
            orderList: { ...costLine, ...fields('userId orderNum') },
          },
        }),
      ),
    ),
  ),
  '/travel/home/getNoPushApplyCount': resultEnvelope('value'),

  // `data` 2 lets people decide.
  '/travel/reimburse/getPushApplyVerify': envelope('value'),
  // Its message alone says whether finance has it.
  '/travel/reimburse/callPushOrder': fields('code message'),

  '/travel/reimburse/getPushedApplyPage': perhapsEnvelope(
    envelope(
      page({
        ...fields(`
        applyId applyType applyReason travelApplyNum startTime endTime totalAmount pushTime ywId bzwc
        activitydDefName yhmc`),
        ...sometimes('pushAccountType'),
        applyUserList: {
          ...fields('userCnName'),
          ...sometimes('mobilePhone'),
          orderList: { ...costLine, ...fields('userId orderNum'), ...sometimes('ywBillId') },
        },
      }),
    ),
  ),
  '/travel/orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList': fields('state msg'),
  '/travel/reimburse/getPushOrderRules': perhapsEnvelope(envelope(fields('paramValue ext1 ext2'))),

  // Pictures of all orders: the first row tells how far they are.
  '/travel/reimburse/getScreenShotOneKey': envelope({
    rows: inOrder({ shotPercentVo: fields('percent') }),
  }),
  '/travel/reimburse/getPercentScreenShotOneKey': perhapsEnvelope(envelope(fields('percent'))),
  '/travel/reimburse/cancelScreenShotOneKey': fields('code message'),
}
