import type { Id } from './common'

export interface Country {
  name: string
  firstLetter?: string
}

export interface CertificateType {
  enumid: number
  enumvalue: string
}

export interface Certificate {
  /** 1: the identity card, 3: a passport. */
  idType: string
  idTypeName: string
  idNumber?: string
  /** Year, month and day without leading zeros, or the word for "never". */
  expirationDate: string
  userId: Id
  cid: Id
}

/** A person as the identity documents name him or her. */
export interface Papers {
  userInfo?: {
    userCnName?: string
    /** Surname and given name with a slash between them. */
    cardEnglishName?: string
    nationalityName?: string
    birthday?: string
  }
  identificationInfo?: Certificate[]
}

/** Agents of type 0 file somebody's expenses; those of type 1 advance the money as well. */
export interface AgentQuery {
  cid: Id
  userId: Id
  agentType: 0 | 1
}

export interface Agent {
  userAgentID: Id
  userAgenName?: string
}

/** The token of the session goes with every change. */
export interface ProfileChange {
  cid: Id
  userId: Id
  tokenId?: string
}

export interface InvoiceTitle {
  id: Id
  taxpayer?: string
  taxNum?: string
  taxAddress?: string
  taxPhone?: string
  taxBankName?: string
  taxBankNum?: string
  qrcodeImgStr?: string
}
