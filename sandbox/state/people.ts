import { settings } from '../settings.ts'
import { findCompany, type Rank } from './companies.ts'
import { memory, type Platform } from './platform.ts'

/** What a person is in one company. */
export interface Post {
  cid: string
  costCenterId: string
  compId: string
  rankId: string
  /** Works for the company without being on its staff. */
  isVirtual?: boolean
}

export interface Person {
  userId: string
  /** What the person types to log in; the mobile number and the e-mail address do as well. */
  userName: string
  password: string
  userCnName: string
  /** 0: female, 1: male. */
  sex: 0 | 1
  mobilePhone: string
  email: string
  idNumber: string
  posts: Post[]
  /** 0 or nothing: an employee. 1 to 3: somebody from outside, who travels on the company's account without one here. */
  personType?: number
  /** Which employee keeps this outsider among the own travellers. */
  keptBy?: string
  /** An outsider who no longer travels. */
  isStopped?: boolean
  /** Still has the password that the company gave out. */
  hasInitialPassword?: boolean
  isLocked?: boolean
  /** Gets new versions before the others. */
  isInGreyRelease?: boolean
}

/** In the company 晨岭科技, where most people of the cast work. */
const at1001 = (costCenter: number, rankId = '31'): Post => ({
  cid: '1001',
  costCenterId: `10010${costCenter}`,
  compId: `10015${costCenter}`,
  rankId,
})
const at = (cid: string): Post => ({ cid, costCenterId: `${cid}01`, compId: `${cid}51`, rankId: '32' })

/** Identity numbers end with a digit that depends on all others. */
export const withCheckDigit = (digits: string): string => {
  const sum = [...digits].reduce((whole, digit, at) => whole + Number(digit) * (2 ** (17 - at) % 11), 0)
  return digits + '10X98765432'[sum % 11]
}

/** Two of the extras can't travel yet. */
const incomplete: Record<string, Partial<Person>> = {
  韩晓宁: { idNumber: '' },
  杨明川: { posts: [{ ...at1001(1), costCenterId: '' }] },
}

/**
 * Colleagues whom others choose as travellers: enough in one department for a second part of a list. Nobody plays them.
 */
const extraNames =
  '赵晓宁 钱明川 孙佳禾 吴启航 郑雨桐 冯立诚 褚婉清 卫东来 蒋思琪 沈博文 韩晓宁 杨明川'.split(' ')
const extras: Person[] = extraNames.map((userCnName, at) => {
  const number = String(at + 1).padStart(2, '0')
  return {
    userId: `21${number}`,
    userName: `staff${number}`,
    password: `Extra!Staff21${number}`,
    userCnName,
    sex: at % 2 ? 1 : 0,
    mobilePhone: `138000021${number}`,
    email: `staff${number}@chenling.example`,
    idNumber: withCheckDigit(`11010119910101${101 + 2 * at + (at % 2 ? 0 : 1)}`),
    posts: [at1001(at % 6 ? 1 : 2, at % 4 ? '31' : '32')],
    ...incomplete[userCnName],
  }
})

/** The cast. README.md tells what each one is there for. */
export const peopleOf = memory<Person[]>(() => [
  {
    userId: '2001',
    userName: 'lilan',
    password: 'Sea!Wind2047',
    userCnName: '李岚',
    sex: 0,
    mobilePhone: '13800002001',
    email: 'lilan@chenling.example',
    idNumber: '110101199003072009',
    posts: [at1001(1)],
  },
  {
    userId: '2002',
    userName: 'wangjianye',
    password: 'Oak#Table3058',
    userCnName: '王建业',
    sex: 1,
    mobilePhone: '13800002002',
    email: 'wangjianye@chenling.example',
    idNumber: '110101197805121010',
    posts: [at1001(1, '32')],
  },
  {
    userId: '2003',
    userName: 'zhouqing',
    password: 'Jade$Cup4169',
    userCnName: '周青',
    sex: 0,
    mobilePhone: '13800002003',
    email: 'zhouqing@chenling.example',
    idNumber: '310101198209143020',
    posts: [at1001(3, '33')],
  },
  {
    userId: '2004',
    userName: 'chenyu',
    password: 'Two&Boats5270',
    userCnName: '陈屿',
    sex: 1,
    mobilePhone: '13800002004',
    email: 'chenyu@yuanqiao.example',
    idNumber: '440106198511082039',
    posts: [at('1002'), at('1003'), at1001(4), at('1004')],
  },
  {
    userId: '2005',
    userName: 'sunmiao',
    password: settings.initialPassword,
    userCnName: '孙淼',
    sex: 0,
    mobilePhone: '13800002005',
    email: 'sunmiao@chenling.example',
    idNumber: '320102199607214042',
    posts: [at1001(2)],
    hasInitialPassword: true,
  },
  {
    userId: '2006',
    userName: 'gaofeng',
    password: 'Rain%Roof7492',
    userCnName: '高峰',
    sex: 1,
    mobilePhone: '13800002006',
    email: 'gaofeng@chenling.example',
    idNumber: '330106198801305055',
    posts: [at1001(2)],
    isLocked: true,
  },
  {
    userId: '2007',
    userName: 'helin',
    password: 'Green*Pen8503',
    userCnName: '何琳',
    sex: 0,
    mobilePhone: '13800002007',
    email: 'helin@chenling.example',
    idNumber: '510104199112256062',
    posts: [at1001(2)],
    isInGreyRelease: true,
  },
  {
    userId: '2008',
    userName: 'xubo',
    password: 'Slow+Train9614',
    userCnName: '许波',
    sex: 1,
    mobilePhone: '13800002008',
    email: 'xubo@jiugang.example',
    idNumber: '210102198304187075',
    posts: [at('1004')],
  },
  {
    userId: '2009',
    userName: 'fanzhou',
    password: 'Blue-Stamp0725',
    userCnName: '范舟',
    sex: 1,
    mobilePhone: '13800002009',
    email: 'fanzhou@yunfan.example',
    idNumber: '420106199006258081',
    posts: [{ ...at('1005'), isVirtual: true }],
  },
  {
    userId: '2010',
    userName: 'shenhe',
    password: 'Quiet%Port1836',
    userCnName: '沈禾',
    sex: 0,
    mobilePhone: '13800002010',
    email: 'shenhe@yuanqiao.example',
    idNumber: withCheckDigit('44010619920314102'),
    posts: [at('1003')],
  },
  ...structuredClone(extras),
])

export const findPerson = (platform: Platform, userId: string): Person | undefined =>
  peopleOf(platform).find((person) => person.userId === userId)

/**
 * Whoever logs in names the account, the mobile number or the e-mail address. Phones put a blank behind a word that
 * they complete.
 */
export const findAccount = (platform: Platform, account: string): Person | undefined =>
  peopleOf(platform).find(
    (person) =>
      !person.keptBy && [person.userName, person.mobilePhone, person.email].includes(account.trim()),
  )

export const postIn = (person: Person, cid: string): Post | undefined =>
  person.posts.find((post) => post.cid === cid)

/** What the personnel department changes while people are in; `cid` is 晨岭科技's unless it is named. */
export interface StaffChange {
  userId: string
  cid?: string
  rankId?: string
  mobilePhone?: string
  hasLeft?: boolean
}

export function changeStaff(platform: Platform, change: StaffChange): void {
  const { userId, cid = '1001', rankId, mobilePhone, hasLeft } = change
  const person = findPerson(platform, userId)
  const post = person && postIn(person, cid)
  if (!person || !post) throw new Error(`${userId} is not in ${cid}`)
  if (rankId !== undefined) post.rankId = rankId
  if (mobilePhone) person.mobilePhone = mobilePhone
  if (hasLeft) person.posts = person.posts.filter((one) => one !== post)
}

/** Whom somebody may choose in a company: its staff, and the outsiders that he or she keeps. */
export const colleagues = (platform: Platform, cid: string, userId: string): Person[] =>
  peopleOf(platform).filter((person) => postIn(person, cid) && [undefined, userId].includes(person.keptBy))

export function rankOf(platform: Platform, userId: string, cid: string): Rank | undefined {
  const person = findPerson(platform, userId)
  const rankId = person && postIn(person, cid)?.rankId
  return findCompany(platform, cid)?.ranks.find(({ id }) => id === rankId)
}

/** A person as the calls about users tell it, in one of the companies. */
export function userRecord(platform: Platform, person: Person, cid: string) {
  const company = findCompany(platform, cid)
  const post = postIn(person, cid)
  if (!company || !post) throw new Error(`${person.userId} is not in ${cid}`)
  const costCenter = company.costCenters.find(({ id }) => id === post.costCenterId)
  const department = company.departments.find(({ compId }) => compId === post.compId)
  const rank = company.ranks.find(({ id }) => id === post.rankId)
  return {
    userId: person.userId,
    userName: person.userName,
    userCode: person.userName,
    userCnName: person.userCnName,
    lastName: person.userCnName.slice(0, 1),
    userDisplayName: person.userCnName,
    sex: person.sex,
    mobilePhone: person.mobilePhone,
    email: person.email,
    idNumber: person.idNumber,
    cid,
    cname: company.cname,
    customer: company.customer,
    company: company.cname,
    compId: post.compId,
    compName: department?.compName ?? '',
    userDept: department?.compName ?? '',
    costCenterId: post.costCenterId,
    costCenterName: costCenter?.name ?? '',
    rankId: post.rankId,
    rankName: rank?.name ?? '',
    // By these two, other systems know an employee.
    dxid: person.keptBy ? '' : `DX${person.userId}`,
    thirdUserId: person.keptBy ? '' : `T${person.userId}`,
    personType: person.personType ?? 0,
    enable: person.isStopped ? 0 : 1,
    // The supplier of hotels, where nothing else is said.
    hotelSrc: 'diz',
  }
}
