/** Cars, as companies and their suppliers have set them up. */

/** The kind of application that a ride belongs to: one for a trip, or one for a car. */
export const rideKind = { trip: 0, business: 1 } as const

/** An instant at this time of day on the platform's clock; its day means nothing. */
const at = (hour: number, minute = 0): number => Date.UTC(2024, 0, 1, hour - 8, minute)

/** Two rules share a name: only their codes tell them apart. */
export const rules = [
  {
    vehicleType: '公务用车',
    vehiclePolicyCode: 'P1',
    vehiclePolicyName: '市内公务',
    availableDateType: 1,
    availableStartTime: at(8),
    availableEndTime: at(18, 30),
    dailyCity: '北京,上海',
    allowedCity: '1',
    location: '公司至客户现场',
    dailyUseLimit: 4,
    isSelCarType: 0,
  },
  {
    vehicleType: '公务用车',
    vehiclePolicyCode: 'P2',
    vehiclePolicyName: '跨城公务',
    availableDateType: 0,
    availableStartTime: '',
    availableEndTime: '',
    dailyCity: '',
    allowedCity: '0',
    location: '',
    dailyUseLimit: '',
    isSelCarType: 1,
  },
  {
    vehicleType: '加班用车',
    vehiclePolicyCode: 'P3',
    vehiclePolicyName: '夜间加班',
    availableDateType: 1,
    availableStartTime: at(22),
    availableEndTime: at(6),
    dailyCity: '北京,天津',
    allowedCity: '',
    location: '公司',
    dailyUseLimit: 1,
    isSelCarType: 0,
  },
]

export const scenes = [
  { id: 'S1', scenarioId: '3', scenarioName: '接送机/站', remark: '出差当天往返机场或车站' },
  { id: 'S2', scenarioId: '8', scenarioName: '差旅用车', remark: '出差期间市内用车' },
  { id: 'S3', scenarioId: '9', scenarioName: '公务用车', remark: '' },
].map((scene) => ({
  ...scene,
  isSelCarType: 0,
  singleTransactionLimit: 200,
  travelVehicleUsageLimit: 600,
  limitTimes: 4,
}))

export const models = ['经济型', '舒适型', '商务型', '豪华型'].map((name, value) => ({
  id: String(value + 1),
  name,
  value,
}))

/** One of them wants its rules read first; the last has lost its page. */
const suppliers = [
  {
    sourceCode: 'QX',
    sourceName: '青行专车',
    isTips: 1,
    tipsData: { title: '用车须知', data: ['请在行程开始前确认上车地点。', '等候超过10分钟将另行计费。'] },
  },
  { sourceCode: 'MC', sourceName: '美程出行', isTips: 0, tipsData: null },
  { sourceCode: 'YT', sourceName: '云途用车', isTips: 0, tipsData: null },
]

/** Only one company rides with all of them. */
export const suppliersOf = (cid: string) => (cid === '1001' ? suppliers : suppliers.slice(1, 2))
