import { stamp } from './clock.ts'
import { memory } from './platform.ts'

export interface Certificate {
  /** 1: identity card, 3: passport, and the other types below. */
  idType: string
  idTypeName: string
  idNumber: string
  expirationDate: string
}

export interface Papers {
  /** As it stands in the papers, where that differs from the account. */
  userCnName?: string
  nationalityName: string
  birthday: string
  /** Surname and given name with a slash between them. */
  cardEnglishName: string
  certificates: Certificate[]
}

export const certificateTypes = [
  { enumid: 1, enumvalue: '身份证', gid: 'identity-card' },
  { enumid: 3, enumvalue: '护照', gid: 'passport' },
  { enumid: 4, enumvalue: '港澳居民来往内地通行证', gid: 'home-return-permit' },
  { enumid: 5, enumvalue: '台湾居民来往大陆通行证', gid: 'taiwan-permit' },
]

/** Nobody's papers run out while the sandbox lives. */
const inYears = (years: number): number => Number(stamp().slice(0, 4)) + years

/** By user. Whoever is missing has shown no papers yet. */
export const papersOf = memory(
  () =>
    new Map<string, Papers>([
      [
        '2001',
        {
          nationalityName: '中国',
          birthday: '1990-3-7',
          cardEnglishName: 'LI/LAN',
          certificates: [
            { idType: '3', idTypeName: '护照', idNumber: 'EA1234567', expirationDate: `${inYears(5)}-6-30` },
            {
              idType: '1',
              idTypeName: '身份证',
              idNumber: '110101199003072009',
              expirationDate: `${inYears(11)}-9-1`,
            },
          ],
        },
      ],
      [
        '2002',
        {
          nationalityName: '中国',
          birthday: '1978-11-2',
          cardEnglishName: 'WANG/JIANYE',
          certificates: [
            { idType: '3', idTypeName: '护照', idNumber: 'EB7654321', expirationDate: `${inYears(3)}-4-18` },
          ],
        },
      ],
    ]),
)
