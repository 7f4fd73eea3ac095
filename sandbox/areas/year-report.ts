/*
 * Answers what somebody's year of travel came to, as figures for a member and as a small web page
 * that is served without logging in. The figures are constants: those of the company come first,
 * then those filed under the member's `userName`. The page itself names nobody; its script fetches
 * the name from a second address, which reads it from the session, and writes it into the empty
 * paragraph.
 */
import { asksAs, File, type Area } from '../area.ts'
import { findPerson } from '../state/people.ts'

/** What the whole company's year came to. */
const company = {
  travelUserCount: 12680,
  hotCityNameList: ['上海', '西安', '成都'],
  hotAirlineNameList: ['晴空航空', '岭南航空'],
  hotHotelNameList: ['江畔酒店', '晴川酒店'],
}

/** One person for each kind of year; all others haven't travelled. */
const years: Record<string, object> = {
  lilan: {
    orderTotalCount: 41,
    flightTotalCount: 16,
    trainTotalCount: '9',
    hotelTotalCount: 12,
    hotelSameName: '江畔酒店（会展中心店）',
    hotelLiveCountMax: 6,
    hotelLiveMaxName: '晴川酒店（大学城店）',
    flightSameAirlineName: '晴空航空',
    firstTravelDate: '01月08日',
    firstTravelCity: '上海',
    usualTime: '06:00-12:00',
    longestTrip: { typeId: 0, startCity: '北京', endCity: '三亚', duration: '4时10分' },
    applyTravelCount: 18,
    applyTravelCityCount: 9,
    applyTravelCityCountLastYear: 6,
    travelDayCount: 32,
    travelDayCountLastYear: 27,
    travelEndCityMore: '上海',
    exceedPercent: 81,
    flightTogetherName: '何琳',
    travelDayMaxTogetherName: '何琳',
  },
  wangjianye: {
    orderTotalCount: 3,
    flightTotalCount: 0,
    trainTotalCount: 0,
    hotelTotalCount: 3,
    hotelSameName: '江畔酒店',
    hotelLiveCountMax: 2,
    hotelLiveMaxName: '江畔酒店',
    travelDayCount: 5,
    exceedPercent: 12,
  },
  chenyu: {
    orderTotalCount: 8,
    flightTotalCount: 4,
    trainTotalCount: '4',
    flightSameAirlineName: '岭南航空',
    usualTime: '18:00-24:00',
    travelDayCount: 10,
    travelDayCountLastYear: 14,
    applyTravelCityCount: 3,
    applyTravelCityCountLastYear: 3,
    applyTravelCount: 4,
    exceedPercent: 40,
    flightTogetherName: '沈禾',
    travelDayMaxTogetherName: '许波',
  },
}

/** The reports of earlier years are web pages, which ask with the reader's session whose year it was. */
const earlierReport = `<!doctype html><meta name="viewport" content="width=device-width"><title>年度报告</title>
<body style="font:16px sans-serif;padding:24px"><h1>年度报告</h1><p></p><script>
const say = (text) => (document.querySelector('p').textContent = text)
fetch('/travel/mobileh5/reader').then((answer) => answer.text()).then((name) => say(name ? name + '的一年' : '请先登录'), () => say('请先登录'))
</script>`

/**
 * Spreading a missing entry of `years` adds nothing, so somebody who isn't listed there gets the
 * four fields of `company` and no error; a client has to cope with absent counts. The reader's
 * name is an empty text when there is no session or its person isn't found. The page's script
 * relies on that: an empty answer makes it ask the reader to log in, as a failed request does.
 */
export const yearReport: Area = {
  everyone: {
    'GET /travel/mobileh5': () => new File('text/html; charset=utf-8', earlierReport),
    'GET /travel/mobileh5/reader': (_, { platform, session }) =>
      new File(
        'text/plain; charset=utf-8',
        (session && findPerson(platform, session.userId)?.userCnName) ?? '',
      ),
  },
  members: {
    '/travel/home/getTravelUserReportData': asksAs('userId', ['cid'], (_, { user }) => ({
      ...company,
      ...years[user.userName],
    })),
  },
}
