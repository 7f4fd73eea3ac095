import httpService from '@/api'
import { read } from '@/api/read'
import { Refused } from '@/api/refusal'
import type { Id } from '@/api/records/common'
import type { Certificate, CertificateType, Papers } from '@/api/records/profile'
import { codeIs } from '@/api/result'
import { getLan, textsOf } from '@/locales'
import { getLoginContext } from '@/mixins/session-user'
import { checkID, checkOtherCard, checkPaper, paperType, plainNumber } from '@/utils/identity-numbers'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { paperName } from '@/utils/paper-names'
import { retryOnce } from '@/utils/retry-once'
import { changed, sendOnce } from '@/utils/sending-once'
import { failureText } from '@/utils/tell-failure'
import { sendField } from '../personal-info-edit/save-field'
import { owner } from '../user-record'

/** One opening of the page. */
export const getData = () => ({
  nationality: '',
  chineseName: '',
  surnname: '',
  givenname: '',
  birthday: '',
  identificationInfo: [] as Certificate[],
  /** The types that have stood on the page: one of them that is missing there was removed by the person. */
  knownTypes: [] as Id[],
})
type CardModel = ReturnType<typeof getData>

const text = textsOf('personal_info.cardInfoRelate')

// ---- what the platform has ----

export async function getCardInfo(page: CardModel): Promise<void> {
  // Saving replaces the whole list: an empty form in place of the true one would delete what is there.
  const papers = await read.getIdentificationByUserId(owner())
  if (papers) Object.assign(page, buildCardInfo(papers))
  page.knownTypes = typesOf(page.identificationInfo)
}

const typesOf = (cards: Certificate[]): Id[] => cards.map(({ idType }) => idType)

function buildCardInfo({ userInfo = {}, identificationInfo }: Papers) {
  // Some have one name only, and older records no slash: what can't be told apart is shown as it stands.
  const [surnname = '', ...givennames] = userInfo?.cardEnglishName?.split('/') ?? []
  return {
    nationality: userInfo?.nationalityName ?? '',
    chineseName: userInfo?.userCnName ?? '',
    surnname,
    givenname: givennames.join('/'),
    birthday: userInfo?.birthday ?? '',
    identificationInfo: (identificationInfo ?? [])
      .filter((card) => !isIdentityCard(card) || !isBlank(card))
      .sort((a, b) => Number(a.idType) - Number(b.idType)),
  }
}

// ---- the list on the page ----

export const missingTypes = (
  { identificationInfo }: CardModel,
  types: CertificateType[],
): CertificateType[] =>
  types.filter(({ enumid }) => !identificationInfo.some(({ idType }) => codeIs(idType, enumid)))

const newCard = ({ enumid, enumvalue }: CertificateType): Certificate => ({
  expirationDate: '',
  idType: String(enumid),
  idTypeName: enumvalue,
  idNumber: '',
  ...owner(),
})

export const addCard = (page: CardModel, type: CertificateType): void =>
  void page.identificationInfo.push(newCard(type))

export function removeCard(page: CardModel, card: Certificate): void {
  if (isIdentityCard(card)) return modal.showToast(text('idNumberCanNotDel'))
  page.identificationInfo = page.identificationInfo.filter((other) => other !== card)
}

export const testCardNum = (idType: Id, typed: string): boolean =>
  (codeIs(idType, paperType.identityCard) ? checkID : checkOtherCard)(plainNumber(typed))

// ---- saving ----

/** Saving replaces the whole list: what was added to it on another phone meanwhile must not go. */
async function takeAddedElsewhere(page: CardModel): Promise<void> {
  const papers = await retryOnce(() => read.getIdentificationByUserId(owner()))
  const { identificationInfo } = buildCardInfo(papers ?? {})
  page.knownTypes.push(...typesOf(page.identificationInfo))
  const added = identificationInfo.filter(
    ({ idType }) => !page.knownTypes.some((type) => looseEqual(type, idType)),
  )
  page.identificationInfo.push(...added)
  page.knownTypes.push(...typesOf(added))
}

/** True when the platform has taken over the whole list, false when something has to be mended first. */
export async function saveCard(page: CardModel, types: CertificateType[]): Promise<boolean> {
  await takeAddedElsewhere(page)
  const cards = cardsToSend(page, types)
  const problems = check(cards)
  if (problems) {
    if (!page.identificationInfo.length) page.identificationInfo.push(cards.at(-1)!)
    modal.showToast(problems, 'none', { duration: 3000 })
    return false
  }
  async function save(): Promise<void> {
    const answer = await httpService.addUserIdentification(cards)
    if (!codeIs(answer, 200)) throw new Refused(answer.message || text('saveFail'))
  }
  const arrival = changed({
    now: () => read.getIdentificationByUserId(owner()),
    facts: {
      userInfo: personOf(page),
      identificationInfo: cards.map(({ idType, idNumber, expirationDate }) => ({
        idType,
        idNumber,
        expirationDate,
      })),
    },
    result: () => {},
  })
  await sendOnce(save, arrival)
  // The papers are stored, whatever becomes of the number.
  await fillInNumber(cards).then(
    () => modal.showToast(text('saveSuccess')),
    (failure) =>
      modal.showToast(`证件已保存，但证件号码未能写入个人信息：${failureText(failure)}`, 'none', {
        duration: 4000,
      }),
  )
  return true
}

/**
 * Bookings go by the one number in the person's record, which papers alone don't fill. Whoever has none gets that of the
 * identity card, or of what he or she has in its place.
 */
async function fillInNumber(cards: Certificate[]): Promise<void> {
  const user = await retryOnce(getLoginContext)
  const number = cards.toReversed().find(({ idNumber }) => checkPaper(idNumber ?? ''))?.idNumber
  if (user && isNullOrUndefined(user.idNumber) && number)
    await sendField(user, 'modifyUserIdNumber', { idNumber: number })
}

const isIdentityCard = ({ idType }: Certificate): boolean => codeIs(idType, paperType.identityCard)
const isBlank = ({ idNumber, expirationDate }: Certificate): boolean => !idNumber && !expirationDate

const personOf = ({ chineseName, surnname, givenname, birthday, nationality }: CardModel) => ({
  userCnName: chineseName,
  cardEnglishName: !surnname === !givenname ? `${surnname}/${givenname}` : surnname || givenname,
  birthday,
  nationalityName: nationality,
})

/** The identity card goes last and carries the person's own data: it goes out also for whoever has none. */
function cardsToSend(page: CardModel, types: CertificateType[]): Certificate[] {
  const cards = page.identificationInfo.map((card) => ({
    ...card,
    idTypeName: paperName(card, types),
    idNumber: plainNumber(card.idNumber ?? ''),
  }))
  const type = types.find(({ enumid }) => codeIs(enumid, paperType.identityCard))
  const identityCard =
    cards.find(isIdentityCard) ??
    newCard({ enumid: paperType.identityCard, enumvalue: type?.enumvalue ?? '' })
  return [
    ...cards.filter((card) => !isIdentityCard(card)),
    { ...identityCard, ...owner(), ...personOf(page) },
  ]
}

/**
 * What is missing or wrong, certificate by certificate. A wrong number is told with the name, where it isn't there yet. The
 * identity card may be empty beside another paper.
 */
export const check = (cards: Certificate[]): string =>
  cards
    .filter((card) => cards.length === 1 || !isIdentityCard(card) || !isBlank(card))
    .map(({ idType, idTypeName, idNumber, expirationDate }) => {
      const problems = [
        !expirationDate && text('pleaseInputValidDate'),
        !idNumber && text('pleaseInputIdNum'),
        idNumber &&
          !testCardNum(idType, idNumber) &&
          (expirationDate ? '' : idTypeName) + getLan('wrongCardNum'),
      ].filter(Boolean)
      return problems.length ? idTypeName + problems.join('') : ''
    })
    .filter(Boolean)
    .join(',')
