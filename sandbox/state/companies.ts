import { memory, type Platform } from './platform.ts'

export interface CostCenter {
  id: string
  name: string
  /** Who approves for it, one step after the other. */
  approvers: string[]
  /** Bookings can no longer be charged to it. */
  isStopped?: boolean
}

export interface Department {
  compId: string
  compName: string
}

export interface Rank {
  id: string
  name: string
  /** 1: bookings need an application; 2: they may have one; 0: a leader, who needs none. */
  isApplyRelation: number
}

export interface Company {
  cid: string
  cname: string
  /** 1: the company no longer travels with us. */
  isStoped: 0 | 1
  /** How its people prove who they are: by a password of this platform. */
  userAuthWay: 'LOCAL'
  /** The client firm whose app edition it uses. */
  customer: string
  costCenters: CostCenter[]
  departments: Department[]
  ranks: Rank[]
}

export const ranks: Rank[] = [
  // People of this rank book the flights of an approved application without a further approval.
  { id: '31', name: '其他员工', isApplyRelation: 1 },
  { id: '32', name: '部门经理', isApplyRelation: 2 },
  { id: '33', name: '公司领导', isApplyRelation: 0 },
]

const small = (cid: string, cname: string, approver: string, isStoped: 0 | 1 = 0): Company => ({
  cid,
  cname,
  isStoped,
  userAuthWay: 'LOCAL',
  customer: 'dv',
  costCenters: [{ id: `${cid}01`, name: '综合管理部', approvers: [approver] }],
  departments: [{ compId: `${cid}51`, compName: '综合管理部' }],
  ranks,
})

/** More than one part of a list. */
const branches = ['华北', '华东', '华南', '华中', '西南', '西北', '东北'].flatMap((region) =>
  ['销售部', '服务部', '仓储部'].map((kind) => region + kind),
)

/** A department for every counter: nobody finds one in such a list without searching. */
const counters: Department[] = [...'京沪津渝冀晋辽吉黑苏浙皖闽赣鲁豫鄂湘粤琼川黔滇陕甘青蒙桂宁新'].flatMap(
  (region) =>
    Array.from({ length: 100 }, (_, at) => ({
      compId: `${region.charCodeAt(0)}${at}`,
      compName: `${region}区第${at + 1}营业部`,
    })),
)

const withCounters = (company: Company): Company => ({
  ...company,
  departments: [...company.departments, ...counters],
})

export const companiesOf = memory<Company[]>(() => [
  {
    cid: '1001',
    cname: '晨岭科技有限公司',
    isStoped: 0,
    userAuthWay: 'LOCAL',
    customer: 'dv',
    costCenters: [
      { id: '100101', name: '研发中心', approvers: ['2002', '2003'] },
      { id: '100102', name: '市场部', approvers: ['2002'] },
      { id: '100103', name: '财务部', approvers: ['2003'] },
      { id: '100104', name: '门店部', approvers: ['2002'], isStopped: true },
      ...branches.map((name, at) => ({ id: String(100105 + at), name, approvers: ['2002'] })),
    ],
    departments: [
      { compId: '100151', compName: '研发中心' },
      { compId: '100152', compName: '市场部' },
      { compId: '100153', compName: '财务部' },
      { compId: '100154', compName: '门店部' },
    ],
    ranks,
  },
  // Two companies of one name: only their numbers tell them apart.
  withCounters(small('1002', '远桥贸易有限公司', '2004')),
  small('1003', '远桥贸易有限公司', '2004'),
  small('1004', '旧港物流有限公司', '2004', 1),
  small('1005', '云帆协作有限公司', '2004'),
])

export const findCompany = (platform: Platform, cid: string): Company | undefined =>
  companiesOf(platform).find((company) => company.cid === cid)
