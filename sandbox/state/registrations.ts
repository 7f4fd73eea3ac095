import { memory } from './platform.ts'

/** A person in the staff records of one company. */
interface StaffRecord {
  /** The company's id in its own system. */
  compid: string
  /** Name, staff id and user code. */
  xsmc: string
  xtdxid: string
  yhdm: string
}

/** Employees who have no account yet. */
export const newcomersOf = memory(() => [
  {
    account: 'linxia',
    mobilePhone: '13800003001',
    records: [{ compid: 'HR1001', xsmc: '林夏', xtdxid: 'DX3001', yhdm: 'U3001' }] as StaffRecord[],
  },
  {
    account: 'luoxing',
    mobilePhone: '13800003002',
    records: [
      { compid: 'HR1001', xsmc: '罗星', xtdxid: 'DX3002', yhdm: 'U3002' },
      { compid: 'HR1002', xsmc: '罗星', xtdxid: 'DX3902', yhdm: 'U3902' },
    ] as StaffRecord[],
  },
])

export interface Registration {
  id: string
  /** 0: waits for the administrator, 1: agreed, 2: rejected. */
  state: 0 | 1 | 2
  date: string
  /** Empty when somebody registered a company that is no client yet. */
  cid: string
  cname: string
  userName: string
  mobile: string
  email: string
  sex?: number
  idNumber?: string
  compId?: string
  compName?: string
  costCenterId?: string
  costCenterName?: string
  rankId?: string
  rankName?: string
  dxid?: string
  userCode?: string
}

export const registrationsOf = memory<Registration[]>(() => [])
