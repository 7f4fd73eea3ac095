import { File, type Area, type Handler, type Visit } from '../area.ts'
import { add, type Things } from '../data/add.ts'
import { addDemo } from '../data/demo.ts'
import { demandFaults, faultsOf, type Fault } from '../server/faults.ts'
import { Refusal, status } from '../server/refusal.ts'
import { fundsOf } from '../state/funds.ts'
import { catchUp } from '../state/later.ts'
import { markets, type Goods } from '../state/market.ts'
import { writeParameter, writeParts } from '../state/parameters.ts'
import { latestPictureCode } from '../state/pictures.ts'
import type { Platform } from '../state/platform.ts'
import { serviceConfigOf } from '../state/service-config.ts'
import { smsInbox } from '../state/sms.ts'

const json = (value: unknown): File => new File('application/json', JSON.stringify(value, null, 2))

const read = <T>(text: string): T => {
  try {
    return JSON.parse(text) as T
  } catch {
    throw new Refusal(status.badRequest, 'the body is no JSON')
  }
}

const selling =
  (goods: Goods): Handler<Visit> =>
  (text: string, { platform }) => {
    const { issue, ...market } = read<{ issue?: boolean }>(text)
    Object.assign(markets[goods](platform), market)
    if (issue) catchUp(platform, Infinity)
    return json(markets[goods](platform))
  }

/** For whoever runs the sandbox, and for tests: plain JSON, without the protocol. */
export const control: Area = {
  everyone: {
    /** What arrived on people's phones, the latest first. */
    'GET /sandbox/sms': (_, { platform }) => json(smsInbox(platform)),
    /** What the picture drawn last says. */
    'GET /sandbox/picture': (_, { platform }) => json({ code: latestPictureCode(platform) }),
    'GET /sandbox/faults': (_, { platform }) => json(faultsOf(platform)),
    '/sandbox/faults'(text: string, { platform }) {
      demandFaults(platform, read<Fault[]>(text))
      return json(faultsOf(platform))
    },
    /** What a test begins with; the answer holds the records as they stand. */
    '/sandbox/add': (text: string, { platform }) => json(add(platform, read<Things>(text))),
    /** What people who try the app find on the platform that they share. */
    '/sandbox/demo': (_, { platform }) => json(addDemo(platform)),
    /**
     * How something sells from now on: {raise: 10} makes all dearer by per cent, {soldOut: ['QK1000']}, {refusal: '…'} is
     * what the supplier answers. {issue: true} has done at once what suppliers still work at.
     */
    '/sandbox/flights': selling('flights'),
    '/sandbox/hotels': selling('hotels'),
    '/sandbox/trains': selling('trains'),
    /** {deposit: 100} and {usedUp: {'100101': 1}}: what is left for bookings. */
    '/sandbox/funds': (text: string, { platform }) =>
      json(Object.assign(fundsOf(platform), read<object>(text))),
    /** {signing, answerMode, anyTime, mostRows} */
    '/sandbox/protocol'(text: string, { platform }) {
      const { signing, answerMode, anyTime, mostRows } = read<Partial<Platform>>(text)
      Object.assign(platform, { signing: signing === true, answerMode, anyTime, mostRows })
      return json({ signing: platform.signing, answerMode })
    },
    /** Fields of the service configuration, such as {loginMode: 5}. */
    '/sandbox/config': (text: string, { platform }) =>
      json(Object.assign(serviceConfigOf(platform), read<object>(text))),
    /** {cid, paramName, paramValue}, and the lists of its parts, where it has any. */
    '/sandbox/parameter'(text: string, { platform }) {
      const { cid, paramName, paramValue, ...parts } = read<Record<string, string>>(text)
      writeParts(platform, String(cid), String(paramName), parts)
      writeParameter(platform, String(cid), String(paramName), String(paramValue))
      return json({ cid, paramName, paramValue })
    },
  },
}
