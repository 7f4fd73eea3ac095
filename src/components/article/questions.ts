/*
 * Reads the company's frequent questions in one request and sorts them into kinds for display, and
 * opens the page of a single question. The list and the reimbursement setting are both needed: the
 * setting decides whether one kind is shown, while the full list keeps its questions either way.
 */
import { read } from '@/api/read'
import type { Article } from '@/api/records/home'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'
import { reimbursementIsShown } from '@/utils/company-settings/reimbursement'
import { readSettings } from '@/utils/settings'

export interface QuestionKind {
  name: string
  questions: Article[]
}

const QUESTIONS = 6
const REIMBURSEMENT = 11

/** What people often ask, all of it and by its kinds. */
export async function findQuestions(): Promise<{ all: Article[]; kinds: QuestionKind[] }> {
  // One page of 100 is asked for, and no further page follows.
  const query = { pageNum: 1, pageSize: 100, articleType: QUESTIONS, cid: loginContext().loginOrgId }
  // Asked before the list is awaited, so that the setting need not wait for the list to arrive.
  const settings = ask(() => readSettings({ canReimburse: reimbursementIsShown }))
  const { rows: all = [] } = existing(await read.getInformationList(query))
  // Later their kind would push others away from under a finger; among all questions they stand in any case.
  const canReimburse = (await settings.inTime())?.canReimburse
  const kinds = new Map<string, QuestionKind>()
  // A Map keeps the order of insertion: kinds stand in the order of their first question, which
  // also gives the kind its name.
  for (const question of all) {
    const { sType, articleTypeName: name = '' } = question
    // Without a setting in time, `canReimburse` is undefined and the kind is left out, too.
    if (codeIs(sType, REIMBURSEMENT) && !canReimburse) continue
    const kind = kinds.get(String(sType)) ?? { name, questions: [] }
    kind.questions.push(question)
    kinds.set(String(sType), kind)
  }
  return { all, kinds: [...kinds.values()] }
}

export const openQuestion = ({ id }: Article): Promise<void> =>
  pageNav.navigateTo({
    url: `/src/pages/package-feedback/question-solution-detail/question-solution-detail?articleId=${encodeURIComponent(String(id))}`,
    params: { articleTitle: getLan('solution_module.navBarDetailTitle') },
  })
