/*
 * Answers travel questions with prepared texts, streamed as server-sent events in small pieces.
 * The words of a question choose the answer, and some of them make the stream refuse, run long,
 * break or fall silent. Content that isn't text goes, for the subsidy agent, to a single JSON step
 * instead. These steps share a map of trips by conversation: one call stores the trips, and a
 * later one with the same session id turns them into sums.
 */
import { randomUUID } from 'node:crypto'
import { setTimeout as pause } from 'node:timers/promises'
import { nameOfCity } from '../state/cities.ts'
import { DAY } from '../state/clock.ts'
import { ranks } from '../state/companies.ts'
import { MEALS, standardsOf, TRANSPORT } from '../state/cost-types.ts'
import { memory, type Platform } from '../state/platform.ts'
import { hotelStandards, LARGE_CITIES } from '../state/standards.ts'

/** What the assistant knows, and how it behaves when a question holds one of the words that make trouble. */

export interface Question {
  sessionId: string
  content: unknown
  /** 0: anything, 1: the policy, 2: subsidies. The web page names none. */
  agent?: number
}

const POLICY = 1
const SUBSIDY = 2

/** The same numbers by which rooms are judged. */
function hotelTable(): string {
  // One list for each rank, with one price for each area. `places` is matched to it by index
  // alone, so the large cities have to come first in both.
  const areas = ranks.map(({ id }) => Object.values(hotelStandards(id)).map(([offSeason]) => offSeason!.term))
  const places = [LARGE_CITIES.map(nameOfCity).join('、'), '其他城市']
  const rows = places.map((place, at) => [place, ...areas.map((terms) => `¥${terms[at]}`)])
  return [['城市', ...ranks.map(({ name }) => name)], ranks.map(() => '---').concat('---'), ...rows]
    .map((cells) => `| ${cells.join(' | ')} |`)
    .join('\n')
}

/**
 * The first pattern that matches wins: a question with both 酒店 and 发票 gets the hotel answer, not
 * the one about invoices.
 */
const answers: [RegExp, string][] = [
  [
    /住宿|酒店|差标|标准/,
    `### 住宿标准

您可以按出差城市预订以下价格以内的房间（每晚，含税）：

${hotelTable()}

旅游旺季和部分城区另有上浮，以 **我的差标** 为准。

**超出标准时**

1. 预订时选择超标原因；
2. 订单会先交给审批人；
3. 也可以自付超出的部分。`,
  ],
  [
    /改签|退票|退订/,
    `改签和退票都在 **行程** 或 **我的订单** 里办理：

1. 打开订单，点击“我要改签”或“我要退订”；
2. 选择原因，确认手续费；
3. 因公退改由公司承担，因私退改由本人承担。

火车票开车前可改签一次，改签后不再办理退票。`,
  ],
  [
    /报销|发票/,
    `出差结束后：

- 在首页打开 **推单报销**，选择已结束的申请单；
- 补录自行垫付的费用，并上传发票；
- 提交后由财务审核，审核后约五个工作日到账。`,
  ],
]
const UNKNOWN = `这个问题我还不了解。您可以问我：

- 住宿标准是多少？
- 火车票怎么改签？
- 出差回来怎么报销？`

const THOUGHT =
  '<details open><summary>思考过程</summary>用户想了解的是差旅规定，我先查找相关制度，再核对适用的级别。</details>\n\n'
/** Characters: it takes twelve seconds to say them. */
const LONG = 2400
const EVIL = `这段回答里有脚本。<script>document.title = 'broken'</script><img src="x" onerror="document.title = 'broken'"><img src="https://elsewhere.example/read.png" alt="流程图"><a href="javascript:document.title = 'broken'">链接</a>`

export async function* linesFor(question: Question, platform: Platform): AsyncGenerator<string> {
  const conversationId = question.sessionId || randomUUID()
  // Double quotes go out as `&quto;`, also within the JSON of type 1, so a reader has to turn them
  // back before parsing that.
  const line = (content: string, type = 0) =>
    `data: ${JSON.stringify({ type, conversationId, choices: [{ delta: { content: content.replaceAll('"', '&quto;') } }] })}\n\n`
  const asked = typeof question.content === 'string' ? question.content : ''

  // Sent as bare JSON without a `data:` prefix, and before any event line, so it is the whole
  // reply.
  if (asked.includes('拒答'))
    return yield JSON.stringify({ errCode: '200', errMsg: '当前提问人数较多，请稍后再试' })
  yield 'event: message\n'
  if (question.agent === SUBSIDY && !asked) {
    await pause(300)
    yield line(JSON.stringify(subsidyStep(question.content, tripsOf(platform), conversationId)), 1)
    return yield 'data: [DONE]\n\n'
  }

  const found = asked.includes('脚本') ? EVIL : (answers.find(([words]) => words.test(asked))?.[1] ?? UNKNOWN)
  // Enough repeats to reach 2400 characters: a text of 500 is taken five times. At 6 characters
  // every 30 ms, 2400 make 400 pieces, or twelve seconds.
  const times = asked.includes('长') ? Math.ceil(LONG / found.length) : 1
  const words = THOUGHT + Array(times).fill(found).join('\n\n')
  for (let at = 0; at < words.length; at += 6) {
    await pause(30)
    // Position 156 is the first to pass this test, so 26 pieces go out before the break. A reply
    // of 156 characters or fewer ends normally.
    if (at > 150 && asked.includes('断线')) throw new Error('the line breaks, as it was asked to')
    // This promise never settles: the stream stays open and sends nothing more.
    if (at > 150 && asked.includes('沉默')) await new Promise(() => {})
    yield line(words.slice(at, at + 6))
  }
  if (question.agent === POLICY)
    yield line(JSON.stringify({ remark: '\n\n以上内容依据《差旅管理办法》。' }), 1)
  yield 'event: ping\n\ndata: [DONE]\n\n'
}

interface Trip {
  startDate: string
  endDate: string
  dCityName: string
  aCityName: string
}

/** By conversation: whoever confirms trips doesn't name them again. */
const tripsOf = memory(() => new Map<string, Trip[]>())

/**
 * Only a trip's orders tell its days. Where there are none, its traveller completes it; then it is confirmed, and paid for
 * by the day.
 */
function subsidyStep(content: unknown, trips: Map<string, Trip[]>, conversation: string): object {
  const ask = (isLack: 0 | 1, travelMap: Trip[]) => {
    trips.set(conversation, travelMap)
    return { isLack, travelMap }
  }
  // An array is the trips as the traveller completed them; it replaces what was stored, and one
  // trip with a gap makes the client ask again.
  if (Array.isArray(content)) return ask(content.every(isWhole) ? 0 : 1, content)
  const { travelApply, orders } = content as { travelApply?: Record<string, string>; orders?: unknown[] }
  // Without an application this is the confirmation. A conversation with no stored trips gets an
  // empty list.
  if (!travelApply) return { subsidyList: (trips.get(conversation) ?? []).map(subsidyOf) }
  const places = { dCityName: travelApply.startCity ?? '', aCityName: travelApply.endCity ?? '' }
  if (!orders?.length) return ask(1, [{ startDate: '', endDate: '', ...places }])
  const [startDate, endDate] = [travelApply.startDate!, travelApply.endDate!].map((day) => day.slice(0, 10))
  return ask(0, [{ startDate: startDate!, endDate: endDate!, ...places }])
}

const isWhole = (trip: Trip): boolean =>
  !!(trip.startDate && trip.endDate && trip.dCityName && trip.aCityName)

const subsidyOf = ({ aCityName, startDate, endDate }: Trip) => {
  // Both the first and the last day count: from the 1st to the 3rd is a difference of 2, plus 1,
  // so 3 days.
  const days = (Date.parse(endDate) - Date.parse(startDate)) / DAY + 1
  const [meals, transport] = [MEALS, TRANSPORT].map(
    (type) => days * standardsOf('', type).standards[0]!.price,
  )
  return { aCityName, mealTotal: meals, urbanTransportTotal: transport }
}
