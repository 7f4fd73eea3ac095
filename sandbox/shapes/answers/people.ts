import { fields, page, perhapsEnvelope, sometimes, verdict, type Answers } from './notation.ts'
import { traveller } from './records/people.ts'

/** Colleagues, ranks and departments, and who may travel. */
export const people: Answers = {
  // Without an id: whoever asks for one person knows it.
  'GET /travel/base/getUser/{id}': fields('userCnName costCenterId costCenterName'),
  '/travel/base/getUserByIdUser': {
    ...traveller,
    ...fields('cid company compId compName userDept email sex personType dxid hotelSrc'),
  },
  '/travel/base/getInfoByUserIdAndCid': fields(`
    userId userCnName rankId rankName mobilePhone idNumber email sex compName costCenterId costCenterName`),
  '/travel/base/getUserOrganizationByUserId': fields('compName'),
  '/travel/base/getEmployeeListByIds': fields('costCenterId costCenterName'),
  '/travel/base/getRankById': fields('rankName|name isApplyRelation'),
  '/travel/base/getRankList': fields('id name'),
  '/travel/base/getOrganizationListPage': page(fields('compId compName')),
  '/travel/company/getCostCenterTreeList': fields('id name'),

  '/travel/base/getEmployeeListByCondtion': page({
    ...fields(`
      userId userCnName sex mobilePhone idNumber costCenterId costCenterName rankId cid dxid thirdUserId`),
    ...sometimes('personType'),
  }),
  '/travel/home/getEmployeeList': page(
    fields(`
      userId userCnName mobilePhone idNumber sex rankId costCenterId costCenterName personType enable`),
  ),
  '/travel/parameter/getApplyUsersByRank': perhapsEnvelope({
    ...fields('id name serialNumber'),
    travelApplyUsers: fields('id userId userCnName compName mobilePhone rankId creditFraction'),
  }),
  '/travel/base/isCostCenterStop': verdict,
  '/travel/base/getUserForbiddenCondition': verdict,
}
