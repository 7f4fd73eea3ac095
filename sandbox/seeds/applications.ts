/*
 * Sets up applications for every company: the switches, the menus, a range of travel types that
 * differ in what they ask for, and a way to add attachments to a bill. The travel types are plain
 * data, except that two of them take a whole set of fields from `charged`. The `declare module`
 * block gives `files` its type, and `adds.files` does the adding.
 */
import type { TravelType } from '../state/travel-types.ts'
import { setAttachments, type Attachment } from '../state/attachments.ts'
import { newId } from '../state/platform.ts'
import type { Seed } from './seed.ts'

declare module '../data/add.ts' {
  interface Things {
    /** What is attached, by the bill's id. The content of a file without a `url` is lost. */
    files?: Record<string, Partial<Attachment>[]>
  }
}

const accounts = [
  'CostCenter',
  'FamProject',
  'FamTask',
  'FamExpOrganization',
  'FamExpSort',
  'Wbs',
  'ProjectDefine',
  'InnerOrder',
  'BusiSort',
  'ProfitCenter',
  'EquipmentUnit',
  'SubItem',
]
/**
 * Makes one field for each account, all with the same number: `charged(1)` gives
 * `isShowCostCenter: 1`, `isShowFamProject: 1` and so on. The keys are put together from plain
 * strings, so the compiler does not notice a misspelt account.
 */
const charged = (as: 1 | 2): Partial<TravelType> =>
  Object.fromEntries(accounts.map((account) => [`isShow${account}`, as]))

export const applications: Seed = {
  parameters: {
    everyCompany: { APPLY_STRONGLY_RELATE: 'true', IS_OPEN_APPLY_CONFIRM: 'false' },
  },
  menus: {
    // The last two are no tiles, but buttons on the cards of applications.
    home: ['apply', 'applyChange', 'feeRecord'],
    my: ['travelApply'],
    forOutsiders: ['apply', 'travelApply'],
  },
  travelTypes: [
    { id: '3001', paramValue: '会议', accessory: '1' },
    { id: '3002', paramValue: '项目实施', travelTypeCode: '008' },
    { id: '3003', paramValue: '客户拜访', travelTypeSpot: '1' },
    {
      id: '3004',
      paramValue: '培训',
      nameControl: '1',
      hasRequired: '1',
      showName: '培训项目',
      tabType: 'input',
    },
    { id: '3007', paramValue: '展会', budget: '2' },
    {
      id: '3008',
      paramValue: '工程建设',
      reimburseType: '1',
      remindContent: '费用计入工程项目',
      isShowReimburseMode: 1,
      ...charged(1),
    },
    {
      id: '3009',
      paramValue: '工程巡检',
      reimburseType: '1',
      travelTypeItem: '1',
      isShowReimburseMode: 2,
      ...charged(2),
    },
    {
      id: '3010',
      paramValue: '技术改造',
      reimburseType: '1',
      isEstimateControl: '0',
      nameControl: '1',
      hasRequired: '1',
      isShowFinancialAttributes: 1,
      isShowRevenueContract: 1,
    },
    {
      id: '3011',
      paramValue: '设备大修',
      reimburseType: '1',
      travelTypeItem: '1',
      isEstimateControl: '1',
      nameControl: '1',
      isShowFinancialAttributes: 2,
      isShowRevenueContract: 2,
    },
    { id: '3012', paramValue: '外场试验', isStop: '1' },
  ],
  adds: {
    // Each bill's files go over in one call. The defaults stand before `...file`, so a file keeps
    // an id or url of its own, while a bare `{}` gets a new id and two empty texts.
    files(platform, files) {
      for (const [billId, all] of Object.entries(files))
        setAttachments(
          platform,
          billId,
          all.map((file) => ({ id: newId(platform), url: '', orginalFilePath: '', ...file })),
        )
    },
  },
}
