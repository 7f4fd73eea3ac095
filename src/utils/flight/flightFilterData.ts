/** The choices of the flight list's filter. The first of each list stands for any. */
export const arrayFlyTime = [
  { flyTime: '不限' },
  { flyTime: '00:00-06:00' },
  { flyTime: '06:00-12:00' },
  { flyTime: '12:00-18:00' },
  { flyTime: '18:00-24:00' },
] as const

/**
 * The filter takes these by position as any, large, medium and small, and looks up the chosen word
 * itself. Reordering them would swap the size rules, and a word that isn't listed here lets no
 * flight pass.
 */
export const arrayFlyType = [
  { flyType: '不限' },
  { flyType: '大型机' },
  { flyType: '中型机' },
  { flyType: '小型机' },
] as const

export interface Airline {
  airlineName: string
  /** The two-letter code. */
  airline: string
  /** A class of the icon font. */
  airlineIcon: string
}

/**
 * The first row must stay first: its code '0' means any airline to the filter, and its icon serves
 * as the default for unknown airlines. Codes must be in capitals, because the icon lookup
 * capitalises what it is given. Where a part of a name fits several rows, the search by name takes
 * the last of them, so the order matters there too.
 */
const airlines: [name: string, code: string, icon: string][] = [
  ['不限', '0', 'icondefault'],
  ['东方航空', 'MU', 'iconzhongguodongfanghangkong'],
  ['国际航空', 'CA', 'iconzhongguoguojihangkong'],
  ['四川航空', '3U', 'iconsichuanhangkong'],
  ['北部湾航空', 'GX', 'iconbeibuwanhangkong'],
  ['东海航空', 'DZ', 'icondonghaihangkong'],
  ['西藏航空', 'TV', 'iconxicanghangkong'],
  ['青岛航空', 'QW', 'iconqingdaohangkong'],
  ['香港航空', 'HX', 'iconxiangganghangkong'],
  ['厦门航空', 'MF', 'iconshamenhangkong'],
  ['南方航空', 'CZ', 'iconnanfanghangkong'],
  ['吉祥航空', 'HO', 'iconjixianghangkong'],
  ['澳门航空', 'NX', 'iconaomenhangkong'],
  ['奥凯航空', 'BK', 'iconaokaihangkong'],
  ['昆明航空', 'KY', 'iconkunminghangkong'],
  ['山东航空', 'SC', 'iconshandonghangkong'],
  ['天津航空', 'GS', 'icontianjinhangkong'],
  ['海南航空', 'HU', 'iconhainanhangkong'],
  ['春秋航空', '9C', 'iconchunqiuhangkong'],
  ['瑞丽航空', 'DR', 'iconruilihangkong'],
  ['上海航空', 'FM', 'iconshanghaihangkonggongsi'],
  ['深圳航空', 'ZH', 'iconshenzhenhangkong'],
  ['西部航空', 'PN', 'iconxibuhangkong'],
  ['福州航空', 'FU', 'iconfuzhouhangkong'],
  ['九元航空', 'AQ', 'iconjiuyuanhangkong'],
  ['首都航空', 'JD', 'iconshouduhangkong'],
  ['祥鹏航空', '8L', 'iconxiangpenghangkong'],
  ['长龙航空', 'GJ', 'iconchanglonghangkong'],
  ['中国联航', 'KN', 'iconlianhehangkong'],
  ['金鹏航空', 'Y8', 'iconjinpenghangkong'],
  ['乌鲁木齐航空', 'UQ', 'iconwulumuqihangkong'],
  ['鹰联航空', 'EU', 'iconyinglianhangkong'],
  ['河北航空', 'NS', 'iconhebeihangkong'],
  ['华夏航空', 'G5', 'iconhuaxiahangkong'],
  ['幸福航空', 'JR', 'iconxingfuhangkong'],
  ['重庆航空', 'OQ', 'iconchongqinghangkong'],
]

/**
 * Names the columns of each row and keeps their order, on which the lookups by position rely.
 */
export const arrayAirline: readonly Airline[] = airlines.map(([airlineName, airline, airlineIcon]) => ({
  airlineName,
  airline,
  airlineIcon,
}))
