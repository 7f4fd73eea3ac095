/*
 * Declares the calls under '/travel/home/', from messages and articles to identity papers and
 * orders without a trip. Three functions here reshape answers that the shared helpers alone
 * wouldn't bring into the form callers expect: `withNames` labels the papers, `announcementPage`
 * builds a page out of a bare list and its count, and `unparsedResult` lifts out the member
 * `result`. They hold no state and return new records where they change something, so the order of
 * calls doesn't matter to them.
 */
import { copied, memberOf, parsed, succeeded } from '../answers'
import {
  answer,
  body,
  calls,
  either,
  envelope,
  noRows,
  plainAnswer,
  plainBody,
  resultEnvelope,
  resultOf,
} from '../calls'
import { getLan, type TextKey } from '@/locales'
import type { SignOn } from '../records/activity'
import type { Id, OfUser, Page } from '../records/common'
import { codeIs, isOn } from '../result'
import { hasCode, isNoSentence } from '../verdicts'
import type { ArticleComment, CommentEntry, Like, OfArticle } from '../records/comment'
import type { Article, HomeContent, HomeData, HomeQuery, MenuEntry } from '../records/home'
import type { YearReport } from '../records/year-report'
import type { Announcement, AnnouncementQuery, Message, MessageQuery } from '../records/message'
import type { OwnOrdersQuery, UnlinkedOrder } from '../records/order'
import type { OutsiderQuery, User } from '../records/people'
import type { Certificate, CertificateType, Country, InvoiceTitle, Papers } from '../records/profile'
import type { RankControlGroups, RankControlQuery } from '../records/standards'

/** Not every platform names the type of a paper. All agree on the codes of these two; `withTypeNames` finds the others. */
const typeNames: Record<string, TextKey> = { 1: 'idNumber', 3: 'passport' }
/**
 * The platform's own name comes first, then the local text for the code, then an empty text.
 * Without an `idTypeName`, a paper of type 1 gets the text for 'idNumber', and one of type 2 gets
 * ''. The given papers stay unchanged, since the list and its records are copied.
 */
function withNames(papers: Papers | null): Papers | null {
  // Null, or papers without a list, go back as they came; no empty list is added.
  if (!papers?.identificationInfo) return papers
  const named = papers.identificationInfo.map((paper) => {
    // Codes may be numbers or text, as 1 and '1' find the same entry. A code that isn't listed
    // gives undefined although the type doesn't say so, hence the check of `key` below.
    const key = typeNames[paper.idType]
    // `??` gives way only to null and undefined, so an empty name from the platform is kept and
    // not looked up.
    return { ...paper, idTypeName: paper.idTypeName ?? (key ? getLan(key) : '') }
  })
  return { ...papers, identificationInfo: named }
}

/** The home page, messages and articles, identity documents, and the doors to other systems. */
export const homeMessageService = calls('/travel/home/', {
  getInformationList: either<unknown, Page<Article>>({ nothing: noRows }),
  getInformationListPage: either<unknown, Page<Article>>({ nothing: noRows }),
  getWeiduMessageCount: plainBody({ nothing: 0 }),
  getReadMessage: plainBody<MessageQuery & { startDate: string }, Page<Message>>({ nothing: noRows }),
  getNotReadMessage: plainBody<MessageQuery, Page<Message>>({ nothing: noRows }),
  getAllMessageList: plainBody(),
  setAllMessageToRead: resultEnvelope<OfUser & { passengerMobile?: string }>(),
  setMessageReadStatus: resultOf(unparsedResult),
  getInformationById: either<{ id: Id }, Article>(),
  saveCommentaryInformation: envelope<CommentEntry>({ isDone: hasCode(200) }),
  getCommentaryInformationList: either<OfArticle, ArticleComment[]>({ nothing: [] }),
  saveInteraction: envelope<Like>({ isDone: hasCode(200) }),
  getInformationAndBanner: either<unknown, HomeContent>(),
  getSystemNowTime: plainBody<unknown, string>(),
  getAnnouncementList: resultOf<AnnouncementQuery, Page<Announcement>>(announcementPage, { nothing: noRows }),
  getAnnouncementIfNew: body<AnnouncementQuery, boolean>(false, { gives: isOn, nothing: false }),
  getGuidePictrueList: envelope<{ customerCode: string }, { guidePictrueList?: Article[] }>({
    nothing: null,
  }),

  getAgentList: plainAnswer({ sends: (query: unknown = {}) => JSON.stringify(query) }),
  getUnTravelOrder: body<OwnOrdersQuery, Page<UnlinkedOrder>>([], { nothing: noRows }),
  getNoTravelApplyOrder: body<OfUser & { corpPayType: 0 }, UnlinkedOrder[]>([], { nothing: [] }),
  getNoTravelTypeOrderCount: plainBody(),
  getNoTravelTypeOrder: body<OwnOrdersQuery, Page<UnlinkedOrder>>([], { nothing: noRows }),
  syTravelApply: plainBody(),
  getNoPushApplyCount: resultOf(unparsedResult),
  weChatOauth2: plainBody(),
  getInvoiceList: body<{ cid: Id }, Page<InvoiceTitle>>({}, { nothing: noRows }),
  getTravelAndExpenseApproverList: body([]),
  getTravelAndExpenseApproveredList: body([]),
  updateOnOff: body([]),
  updateOrderTravelType: answer<
    { id: Id; cid?: Id; travelType: string; travelTypeId: Id },
    { message?: string }
  >({}),
  getIsExistHVReport: answer({}),
  getAppAccessMenu: body<{ cid: Id }, MenuEntry[]>([], { nothing: [] }),
  getIdentificationByUserId: either<OfUser, Papers>({ gives: withNames, nothing: {} }),
  addUserIdentification: envelope<Certificate[]>(),
  editUserIdentification: envelope(),
  getIdentificationEnum: either<{ enumlxid: 'identification' }, CertificateType[]>({ nothing: [] }),
  getCountryList: either<unknown, Country[]>({ nothing: [] }),
  getHomeUserInfo: either<HomeQuery, HomeData>(),
  // Whatever else it answers may be an objection: then the list tells whether somebody was added.
  addOtherUser: plainBody<Partial<User>>({ isDone: ({ data }) => codeIs(data, 0, 200) }),
  editOthersUser: plainBody<Partial<User>>({ isDone: isNoSentence }),
  getEmployeeList: body<OutsiderQuery, Page<User> | false>(false, { nothing: noRows }),
  getRankOverStandardControl: envelope<RankControlQuery, RankControlGroups>(),
  /** Their account, in place of the id. */
  getReimburseUrl: envelope<{ cid: Id; userId: string }, string>(),
  getTravelUserReportData: body<OfUser, YearReport>({}, { nothing: null }),
  getXCSingleH5Url: body<SignOn, { data?: string }>({}, { nothing: null }),
})

/**
 * Serves `setMessageReadStatus` and `getNoPushApplyCount`. Unlike `announcementPage` it doesn't
 * call `parsed` on the answer, and it wraps what it finds with `succeeded` without looking at a
 * code.
 */
function unparsedResult(answer: unknown) {
  return succeeded(memberOf(answer, 'result'))
}

function announcementPage(answer: unknown) {
  // `??` covers a parsed null, so that the lines below have a record to read from.
  const page = parsed(answer, {}) ?? {}
  // The list arrives bare in `data` with `count` beside it, while callers expect both inside
  // `data`: a list of two with a count of 12 becomes `rows` of two and a `total` of 12. The new
  // `data` must follow the spread, or the old list would overwrite it. A missing list becomes an
  // empty one; a missing count gets no default.
  return { ...copied(page), data: { rows: memberOf(page, 'data') ?? [], total: memberOf(page, 'count') } }
}
