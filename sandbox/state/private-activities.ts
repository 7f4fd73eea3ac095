/*
 * Builds the groups of offers for private journeys from a member's origin and company. The offers
 * are the same for everybody; only the cid and the start of the partner links differ. The home
 * page takes the same list and drops the banner group by its activityType.
 */
import type { Member } from '../area.ts'

const picture = (name: string) => `/static/images/resources-banner/${name}-banner.png`

const BANNERS = 2

/** On the home page they show without the banners. */
export const groupsFor = (member: Member) =>
  activitiesFor(member).filter(({ activityType }) => activityType !== BANNERS)

/** What partners offer for private journeys. Editors write the parameters of a link by hand. */
export const activitiesFor = ({ origin, company }: Member) => {
  // Ends with the question mark, so each link adds its own query. The params lists stand there
  // unencoded and in single quotes, which JSON.parse refuses as they are.
  const site = `${origin}/sandbox/partner?`
  // The extras are spread last and so win over the defaults: the two booking entries replace
  // articleUrlType 1 with 2, because they hold a page path instead of a full address.
  const activity = (
    gid: string,
    articleTitle: string,
    name: string,
    articleUrl: string,
    more: object = {},
  ) => ({
    gid,
    cid: company.cid,
    number: gid,
    articleType: 9,
    articleTitle,
    articleContent: picture(name),
    articleUrl,
    articleUrlType: 1,
    ...more,
  })
  // Made anew on each call, so changing a result touches no other caller. The banner group has no
  // activityTypeName, modelType or indexMaxCount; code that reads these must leave it out first,
  // as groupsFor does.
  return [
    {
      activityType: BANNERS,
      travelActivitys: [
        activity('5', '说走就走', 'cool-flight', `${site}params=[{'key':'initpage','value':'last minute'}]`),
        activity('6', '住进风景里', 'cool-hotel', `${site}params=[{'type':'dynamic','key':'mpuic'}]`),
        activity('7', '高铁周末', 'cool-train', `${site}params=[{'key':'excludeDeviceType','value':'ios'}]`),
      ],
    },
    {
      activityType: 1,
      activityTypeName: '自助预订',
      modelType: 2,
      indexMaxCount: 2,
      travelActivitys: [
        activity(
          'flight',
          '因私机票',
          'flight',
          '/src/pages/package-private/package-personal-flight/book-flight/book-flight',
          { articleUrlType: 2, activityIcon: picture('flight') },
        ),
        activity(
          'hotel',
          '因私酒店',
          'hotel',
          '/src/pages/package-private/package-personal-hotel/book-hotel/book-hotel',
          { articleUrlType: 2, activityIcon: picture('hotel') },
        ),
      ],
    },
    {
      activityType: 3,
      activityTypeName: '周末去哪儿',
      modelType: 0,
      indexMaxCount: 2,
      travelActivitys: [
        activity(
          '1',
          '温泉酒店特惠',
          'hotel',
          `${site}params=[{'type':'dynamic','key':'userName'},{'type':'static','key':'initpage','value':'spa'}]`,
          { introduce: '员工专享8折' },
        ),
        activity('2', '亲子游', 'train', `${site}params=[{'type':'dynamic','key':'partnerEmployeeId'}]`, {
          introduce: '带孩子去周边过周末',
        }),
        activity('3', '海岛机票', 'flight', `${site}params=[{'key':'initpage','value':'island'}]`),
      ],
    },
    {
      activityType: 4,
      activityTypeName: '员工福利',
      modelType: 4,
      indexMaxCount: 1,
      travelActivitys: [
        activity('4', '积分商城', 'flight', 'javascript:alert(1)', { introduce: '出行积分换好礼' }),
      ],
    },
  ]
}
