import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { isIdentityCard, paperType } from '@/utils/identity-numbers'
import { numbersOfToday } from '@/utils/numbers-of-today'
import { readPaperTypes, type withTypeNames } from '@/utils/paper-names'
import { askAbout } from '@/utils/person-record'

/** By their numbers, and by a word in the platform's names for them. Whatever else people travel with is a passport. */
const permits: [form: RegExp, word: string][] = [
  [/^[HM]\d{8}(\d\d)?$/, '港澳'],
  [/^(\d{8}|\d{10}\(\w\w?\))$/, '台湾'],
]
/** Passports of Korea have the form of permits for 澳门, but those bear Chinese names. */
const isKorean = (idNumber: string, name = ''): boolean =>
  /^M\d{8}$/.test(idNumber) && !/\p{Script=Han}/u.test(name)

/**
 * Most people travel within the country by identity card, and orders take that for granted. Of the others they say by what:
 * as it stands among the person's papers, or by the form of the number for whoever has entered none.
 *
 * A ticket that is changed (`isTicket`) stays with the paper on which it was bought, whatever its traveller has by now. Orders
 * that bear the type's name beside its code pass `withTypeNames`: no others depend on it.
 */
export async function namePapers(
  form: { travelApplyUsers: Traveller[] },
  isTicket = false,
  complete: typeof withTypeNames = async (papers) => papers,
): Promise<void> {
  const papers = await complete(
    await Promise.all(
      form.travelApplyUsers.map(async (one) => {
        const numbers = isTicket ? {} : await numbersOfToday(one)
        return { ...numbers, ...(await typeOf({ ...one, ...numbers })) }
      }),
    ),
  )
  // What else is known of them may have come meanwhile.
  form.travelApplyUsers = form.travelApplyUsers.map((traveller, at) => ({ ...traveller, ...papers[at] }))
}

/** For forms that show without them: whoever sends the order waits for `known()`. */
export const askForPapers = (form: { travelApplyUsers: Traveller[] }, isTicket = false): Asked<true> =>
  ask(() => namePapers(form, isTicket).then(() => true as const))

async function typeOf(one: Traveller): Promise<Pick<Traveller, 'idType' | 'idTypeName'>> {
  const { userId, userCnName, idNumber } = one
  if (!idNumber || isIdentityCard(idNumber)) return { idType: undefined, idTypeName: undefined }
  const query = { userId, cid: loginContext().loginOrgId }
  const papers = await askAbout(one, () => read.getIdentificationByUserId(query))
  const known = papers?.identificationInfo?.find((paper) => paper.idNumber === idNumber)
  if (known) return { idType: known.idType, idTypeName: known.idTypeName }
  const word = isKorean(idNumber, userCnName) ? undefined : permits.find(([form]) => form.test(idNumber))?.[1]
  const type = word && (await readPaperTypes()).find(({ enumvalue }) => enumvalue.includes(word))
  return type
    ? { idType: type.enumid, idTypeName: type.enumvalue }
    : { idType: paperType.passport, idTypeName: getLan('passport') }
}
