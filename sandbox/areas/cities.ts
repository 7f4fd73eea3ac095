import type { Area } from '../area.ts'

/** Each by its initial, with the code of its province before its own. */
const table: Record<string, [name: string, code: string, parentName?: string][]> = {
  B: [['北京', '110100']],
  C: [
    ['成都', '510100'],
    ['重庆', '500100'],
    ['楚雄', '532300'],
  ],
  G: [['广州', '440100']],
  H: [['杭州', '330100']],
  K: [
    ['昆明', '530100'],
    ['昆山', '320583', '苏州'],
  ],
  L: [['禄丰', '532331', '楚雄']],
  N: [['南京', '320100']],
  S: [
    ['上海', '310100'],
    ['深圳', '440300'],
    ['苏州', '320500'],
  ],
  W: [['武汉', '420100']],
  X: [
    ['西安', '610100'],
    ['厦门', '350200'],
  ],
}

const citys = Object.fromEntries(
  Object.entries(table).map(([initial, rows]) => [
    initial,
    rows.map(([name, code, parentName = '']) => ({
      id: code,
      code,
      name,
      cityName: name,
      cityCode: code,
      parentName,
      parentCode: `${code.slice(0, 2)}0000`,
    })),
  ]),
)
const hotCitys = Object.values(citys)
  .flat()
  .filter(({ name }) => ['北京', '上海', '广州', '深圳', '成都'].includes(name))

/** Where people travel to. */
export const cities: Area = {
  members: {
    '/travel/hotel/queryHotelCityList': () => ({ citys, hotCitys }),
  },
}
