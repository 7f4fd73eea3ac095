import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { CertificateType } from '@/api/records/profile'
import { isUnknownPath } from '@/request/failures'
import { looseEqual } from './commonUtil'

export const readPaperTypes = async (): Promise<CertificateType[]> =>
  (await read.getIdentificationEnum({ enumlxid: 'identification' })) ?? []

interface Paper {
  idType?: Id
  /** Empty where the platform tells the code alone. */
  idTypeName?: string
}

export const paperName = ({ idType, idTypeName }: Paper, types: readonly CertificateType[] = []): string =>
  idTypeName || (types.find(({ enumid }) => looseEqual(enumid, idType))?.enumvalue ?? '')

/**
 * For whoever goes by the names of papers, or sends them: asks for the list of types where one is missing, and rejects while
 * that can't be had. All others do without: nobody's papers depend on it.
 */
export async function withTypeNames<One extends Paper>(papers: readonly One[]): Promise<readonly One[]> {
  const isNameless = ({ idTypeName }: One) => idTypeName === ''
  if (!papers.some(isNameless)) return papers
  const types = await readPaperTypes().catch((failure: unknown) =>
    // Then nobody there knows of such names.
    isUnknownPath(failure) ? [] : Promise.reject(failure),
  )
  return papers.map((one) => (isNameless(one) ? { ...one, idTypeName: paperName(one, types) } : one))
}
