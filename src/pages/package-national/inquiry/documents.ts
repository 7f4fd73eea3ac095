import { read } from '@/api/read'
import type { InquiryTraveller, PassportHolder } from '@/api/records/inquiry'
import type { Papers } from '@/api/records/profile'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { paperType } from '@/utils/identity-numbers'
import { identityDealWith } from '@/utils/masks'
import { withTypeNames } from '@/utils/paper-names'

/** The travel documents of those for whom prices are asked: everybody has one, at first the passport. */

const genderOf = (sex: unknown): string => (looseEqual(sex, 0) ? '女' : '男')

const inquiryTraveller = (traveller: PassportHolder): InquiryTraveller => ({
  ...traveller,
  documentType: '护照',
  documentNumber: traveller.passportId ?? '',
  chineseName: traveller.userCnName,
  englishName: traveller.cardEnglishName,
  nationality: traveller.nationalityName,
  birth: traveller.birthday,
  gender: genderOf(traveller.sex),
})

/** As a traveller of an inquiry bears it. */
export type TravelDocument = Omit<InquiryTraveller, 'userId'>

export const documentsOf = ({ userInfo, identificationInfo = [] }: Papers): TravelDocument[] =>
  // The identity card of whoever has none is there, too: it bears the name.
  identificationInfo
    .filter(({ idNumber }) => !!idNumber)
    .map(({ idTypeName, idNumber = '', expirationDate }) => ({
      documentType: idTypeName,
      documentNumber: idNumber,
      expirationDate,
      chineseName: userInfo?.userCnName,
      englishName: userInfo?.cardEnglishName,
      nationality: userInfo?.nationalityName,
      birth: userInfo?.birthday,
    }))

export const readPapers = async (userId: PassportHolder['userId']): Promise<Papers> =>
  (await read.getIdentificationByUserId({ userId, cid: loginContext().loginOrgId })) ?? {}

/** For whoever chooses among them. */
export const withPaperNames = async (papers: Papers): Promise<Papers> => ({
  ...papers,
  identificationInfo: [...(await withTypeNames(papers.identificationInfo ?? []))],
})

/** Whoever has changed the own papers finds the same kind of document again, or else the passport. */
export async function renewDocument(traveller: InquiryTraveller): Promise<InquiryTraveller> {
  const papers = await readPapers(traveller.userId)
  const documents = documentsOf(papers)
  const passport = papers.identificationInfo?.find(({ idType }) => looseEqual(idType, paperType.passport))
  const isSameKind = ({ documentType }: TravelDocument) => documentType === traveller.documentType
  const document =
    documents.find(isSameKind) ??
    documentsOf(await withPaperNames(papers)).find(isSameKind) ??
    documents.find(({ documentNumber }) => documentNumber === passport?.idNumber)
  return { ...traveller, ...(document ?? { documentNumber: '' }) }
}

/** Not every list of applications brings the passports along. */
export const withPassport = async (traveller: PassportHolder): Promise<InquiryTraveller> => {
  const known = inquiryTraveller(traveller)
  return known.documentNumber ? known : renewDocument({ ...known, documentType: '护照' }).catch(() => known)
}

/** Of an identity card the ends stay, of any other document those of its first long number. */
export function maskedNumber({
  documentType,
  documentNumber,
}: Pick<InquiryTraveller, 'documentType' | 'documentNumber'>): string {
  if (!documentNumber) return '-'
  return documentType.includes('身份证')
    ? identityDealWith(documentNumber)
    : documentNumber.replace(/\d{5,}/, (digits) => `${digits.slice(0, 3)}****${digits.slice(-2)}`)
}
