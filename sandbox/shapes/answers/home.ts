import {
  anything,
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  perhapsText,
  sometimes,
  type Answers,
} from './notation.ts'
import { traveller } from './records/people.ts'

/** Offers of partners, in groups: the home page shows the same ones as the page for private journeys. */
const activities = inOrder({
  ...fields('activityType activityTypeName modelType indexMaxCount'),
  travelActivitys: inOrder(
    fields(`
      articleTitle articleContent activityIcon introduce articleUrl articleUrlType sourceCode number articleType cid gid
      isHide`),
  ),
})

/** The home page, its menus and the offers for private journeys. */
export const home: Answers = {
  '/travel/home/getHomeUserInfo': perhapsEnvelope(
    envelope({
      ...fields('overTimeOrderCount noPushApplyCount totalNoConfirm isCostCenterStop notificationMessage'),
      user: { ...traveller, ...sometimes('rankId rankName'), enable: 'value' },
      rank: fields('id isApplyRelation'),
      untraveledOrderMap: {
        totalSize: 'value',
        untraveledOrderList: {
          ...fields(`
          id typeId orderType orderStatus aprvStatus croPayType dCityName aCityName hotelName roomName liveCount costType
          startDate endDate takeoffTime airlineName flightNum cabinName discount realFee servicesFee totalAmount`),
          passengerList: inOrder(fields('seatNo')),
        },
      },
      userPendingPaymentOrders: fields('hbOrderId typeId id hotelName dCityName aCityName'),
      managementParametersList: fields('paramName paramValue'),
      overTimeApplyMap: anything,
    }),
  ),
  '/travel/home/getSystemNowTime': 'value',
  '/travel/home/getInformationAndBanner': perhapsEnvelope(
    envelope({
      banner: page(fields('articleContent articleUrl articleUrlType articleTitle')),
      // The first article is marked as the one on top.
      information: page(
        inOrder(fields('id articleTitle publicTime browseCount likeCount commentCount commentary')),
      ),
      guide: { rows: fields('id sType articleTitle articleContent') },
      personal: activities,
    }),
  ),

  '/travel/home/getAppAccessMenu': fields('menuCode menuUrl'),
  'GET /nkvx/mapp/4a/portalmdm/getmenutree': { title: 'value', subMenus: fields('url') },

  '/travel/information/getActivityList': activities,
  '/travel/base/getParamsEncode': perhapsEnvelope(envelope('value')),
  '/travel/home/getXCSingleH5Url': perhapsText(envelope('value')),
  '/travel/base/saveYinsiLog': 'value',
}
