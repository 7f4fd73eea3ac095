import httpService from '@/api'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { checkID, checkOtherCard } from '@/utils/identity-numbers'
import { modal } from '@/utils/ModalsManager'

export interface CardType {
  enumid: number
  enumvalue: string
}

export interface Certificate {
  idType: string
  idTypeName: string
  idNumber?: string
  /** Year, month and day without leading zeros, or the word for "never". */
  expirationDate: string
  userId: Id
  cid: Id
}

export const IDENTITY_CARD = 1

/** One opening of the page. */
export const getData = () => ({
  nationality: '',
  chineseName: '',
  surnname: '',
  givenname: '',
  birthday: '',
  cardTypeList: [] as CardType[],
  identificationInfo: [] as Certificate[],
})
export type CardModel = ReturnType<typeof getData>

const owner = () => {
  const { userId, loginOrgId } = loginContext()
  return { userId, cid: loginOrgId }
}
const text = (key: string): string => getLan(`personal_info.cardInfoRelate.${key}`)

// ---- what the platform has ----

interface Papers {
  userInfo?: {
    userCnName?: string
    /** Surname and given name with a slash between them. */
    cardEnglishName?: string
    nationalityName?: string
    birthday?: string
  }
  identificationInfo?: Certificate[]
}

export async function getCardInfo(page: CardModel): Promise<void> {
  const { data } = await httpService.getIdentificationByUserId(owner())
  if (data) Object.assign(page, buildCardInfo(data as Papers))
}

function buildCardInfo({ userInfo = {}, identificationInfo }: Papers): Partial<CardModel> {
  const englishName = userInfo?.cardEnglishName?.split('/') ?? []
  const [surnname = '', givenname = ''] = englishName.length === 2 ? englishName : []
  return {
    nationality: userInfo?.nationalityName ?? '',
    chineseName: userInfo?.userCnName ?? '',
    surnname,
    givenname,
    birthday: userInfo?.birthday ?? '',
    identificationInfo: [...(identificationInfo ?? [])].sort((a, b) => Number(a.idType) - Number(b.idType)),
  }
}

export async function getCardTypeList(page: CardModel): Promise<void> {
  const { data } = await httpService.getIdentificationEnum({ enumlxid: 'identification' })
  page.cardTypeList = (data ?? []) as CardType[]
}

// ---- the list on the page ----

export const missingTypes = ({ cardTypeList, identificationInfo }: CardModel): CardType[] =>
  cardTypeList.filter(({ enumid }) => !identificationInfo.some(({ idType }) => codeIs(idType, enumid)))

const newCard = ({ enumid, enumvalue }: CardType): Certificate => ({
  expirationDate: '',
  idType: String(enumid),
  idTypeName: enumvalue,
  idNumber: '',
  ...owner(),
})

export const addCard = (page: CardModel, type: CardType): void =>
  void page.identificationInfo.push(newCard(type))

export function removeCard(page: CardModel, card: Certificate): void {
  if (codeIs(card.idType, IDENTITY_CARD)) return modal.showToast(text('idNumberCanNotDel'))
  page.identificationInfo.splice(page.identificationInfo.indexOf(card), 1)
}

export const testCardNum = (idType: Id, number: string): boolean =>
  codeIs(idType, IDENTITY_CARD) ? checkID(number) : checkOtherCard(number)

// ---- saving ----

/** True when the platform has taken over the whole list. */
export async function saveCard(page: CardModel): Promise<boolean> {
  const cards = cardsToSend(page)
  const problems = check(cards)
  if (problems) {
    modal.showToast(problems, 'none', { duration: 3000 })
    return false
  }
  const answer = await httpService.addUserIdentification(cards)
  const isSaved = codeIs(answer, 200)
  modal.showToast(isSaved ? text('saveSuccess') : answer.message || text('saveFail'))
  return isSaved
}

/** The identity card goes last and carries the person's own data. */
function cardsToSend(page: CardModel): Certificate[] {
  const isIdentityCard = ({ idType }: Certificate): boolean => codeIs(idType, IDENTITY_CARD)
  const type = page.cardTypeList.find(({ enumid }) => codeIs(enumid, IDENTITY_CARD))
  const identityCard =
    page.identificationInfo.find(isIdentityCard) ??
    newCard({ enumid: IDENTITY_CARD, enumvalue: type?.enumvalue ?? '' })
  const person = {
    userCnName: page.chineseName,
    cardEnglishName: `${page.surnname}/${page.givenname}`,
    birthday: page.birthday,
    nationalityName: page.nationality,
  }
  const others = page.identificationInfo.filter((card) => !isIdentityCard(card))
  return [...others, { ...identityCard, ...owner(), ...person }]
}

/** What is missing or wrong, certificate by certificate. */
export const check = (cards: Certificate[]): string =>
  cards
    .map(({ idType, idTypeName, idNumber, expirationDate }) => {
      const problems = [
        !expirationDate && text('pleaseInputValidDate'),
        !idNumber && text('pleaseInputIdNum'),
        idNumber && !testCardNum(idType, idNumber) && idTypeName + getLan('wrongCardNum'),
      ].filter(Boolean)
      return problems.length ? idTypeName + problems.join('') : ''
    })
    .filter(Boolean)
    .join(',')
