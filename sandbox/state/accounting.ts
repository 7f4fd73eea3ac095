/** What a company's books know, and a trip can be charged to. The same for every company. */

type Row = Record<string, string>

/**
 * Numbers start at 1 and are padded to two digits: a count of 24 gives '01' to '24', and 0 gives
 * an empty list. From 100 on they would be three digits wide, and codes built from them would no
 * longer have one length.
 */
const many = (count: number, make: (number: string) => Row): Row[] =>
  Array.from({ length: count }, (_, at) => make(String(at + 1).padStart(2, '0')))

const places = ['海淀', '浦东', '天河', '滨江', '高新', '武侯']
/**
 * Repeats after six: '01' and '07' both give 浦东, '06' gives 海淀. A name built on this alone is not
 * unique, so 事业部 names recur among the organisations and only their codes differ.
 */
const placeOf = (number: string): string => places[Number(number) % places.length]!

/**
 * The kind follows the number modulo 4, so '01' becomes 会务费01 and '04' becomes 差旅费04.
 */
export const costItems = many(24, (number) => ({
  costItemID: `41${number}`,
  costItemName: `${['差旅费', '会务费', '培训费', '咨询费'][Number(number) % 4]!}${number}`,
  costBelongCode: 'CC03',
  costBelongName: '成本中心03',
}))

/** A project has tasks, a task has kinds of expenditure. The last project has none yet. */
export const projects = many(25, (number) => ({
  id: `51${number}`,
  projectCode: `FP${number}`,
  projectName: `${placeOf(number)}园区建设${number}期`,
}))
/**
 * slice leaves out FP25, so 24 projects get three tasks each, 72 in all. The id counts from 0 and
 * the code from 1: the first task of FP01 has id 52FP010 and code FP01-T1.
 */
export const tasks = projects.slice(0, -1).flatMap(({ projectCode }) =>
  ['设计', '施工', '验收'].map((taskName, at) => ({
    id: `52${projectCode}${at}`,
    parentCode: projectCode!,
    taskCode: `${projectCode}-T${at + 1}`,
    taskName,
  })),
)
/**
 * E1 to E3 recur under each task, so expCode identifies a row only together with parentCode.
 */
export const expenditureTypes = tasks.flatMap(({ parentCode, taskCode }) =>
  ['人工', '差旅', '材料'].map((expName, at) => ({
    id: `53${taskCode}${at}`,
    projectCode: parentCode,
    parentCode: taskCode,
    expCode: `E${at + 1}`,
    expName,
  })),
)

/** The first has a single element, the others several. */
export const projectDefinitions = many(22, (number) => ({
  id: `54${number}`,
  projectCode: `PD${number}`,
  projectName: `${placeOf(number)}研发平台${number}`,
}))
/**
 * place is 0 for the first definition, which is falsy: PD01 gets PD01.01 alone, PD02 gets PD02.01
 * to PD02.03.
 */
export const wbsElements = projectDefinitions.flatMap(({ projectCode }, place) =>
  many(place ? 3 : 1, (number) => ({
    id: `55${projectCode}${number}`,
    projectCode: projectCode!,
    wbsNum: `${projectCode}.${number}`,
    wbsName: `工作包${number}`,
  })),
)

/**
 * An unknown code gives an empty list, not an error.
 */
export const elementsOf = (projectCode: string) =>
  wbsElements.filter((element) => element.projectCode === projectCode)

/** One was entered without its name. */
export const organisations = [
  ...many(21, (number) => ({
    id: `56${number}`,
    orgCode: `OU${number}`,
    orgName: `${placeOf(number)}事业部`,
  })),
  { id: '5699', orgCode: 'OU99', orgName: '' },
]
export const internalOrders = many(23, (number) => ({
  innerOrderNum: `IO${number}`,
  innerOrderName: `${placeOf(number)}市场活动${number}`,
}))
export const businessSorts = many(22, (number) => ({
  id: `57${number}`,
  busiSortNum: `BS${number}`,
  busiSortName: `业务小类${number}`,
}))
/** By default, the departments of 晨岭科技 are charged to these, one to each. */
export const financeCostCenters = many(21, (number) => ({
  id: `58${number}`,
  expenseDepartId: `1001${number}`,
  costCenterCode: `CC${number}`,
  costCenterName: `成本中心${number}`,
}))
/**
 * Each list with ids has its own two leading digits, here 59, which keeps ids of different lists
 * apart.
 */
export const profitCenters = many(5, (number) => ({
  id: `59${number}`,
  profitCenterCode: `PC${number}`,
  profitCenterName: `利润中心${number}`,
}))
export const equipmentUnits = many(4, (number) => ({
  equipmentUnitCode: `EU${number}`,
  equipmentUnitName: `${number}号机组`,
}))
export const subItems = many(6, (number) => ({ subItemCode: `SI${number}`, subItemName: `子目${number}` }))

export const managedProjects = many(23, (number) => ({
  projectManageCode: `MP${number}`,
  projectManageName: `${placeOf(number)}交付项目${number}`,
}))
export const contracts = many(3, (number) => ({
  incomecontractid: `HT${number}`,
  incomecontractname: `服务合同${number}`,
}))
