import { isEdition } from '@env/index'
import { getLan } from '@/locales'
import type { LoginContext } from '@/session'

/** The texts of the view that shows a person's flight standards. */
export const constData = () => ({
  tips: getLan('tips'),
  allPrice: getLan('allPrice'),
  economy: getLan('cabinType.economy'),
  business: getLan('cabinType.business'),
  first: getLan('cabinType.first'),
  allow: getLan('allow'),
  noAllow: getLan('noAllow'),
  allowLowestFlightyuding: getLan('allowLowestFlightyuding'),
  tiqianyudingFlight: getLan('tiqianyudingFlight'),
  fitStandardOnlyRule: getLan('fitStandardOnlyRule'),
  overStandardControl: getLan('overStandardControl'),
  lowestFlight: getLan('lowestFlight'),
  tiqianyuding: getLan('tiqianyuding'),
  cabinOrDiscount: getLan('cabinOrDiscount'),
  beforeAprvOrder: getLan('beforeAprvOrder'),
  allowOrderFlightRank: getLan<string[]>('noAprvRanks', []),
  enable: getLan('enable'),
  bookableChain: getLan('bookableChain'),
})

/** What a rank may book; its title is the key in `flightStandardData`. */
export interface RankStandard {
  showRule: { name: string; value: string; beforeAprv?: string }[]
  /** The group is unfolded. */
  isShowMore: boolean
  /** The rules have a third column. */
  isShowBeforeAprv: boolean
  /** "0": the rank may book above its standard. */
  rankOverStandardControl?: string
}

/** What that view holds until the standards have arrived. */
export const metaDataModel = () => ({
  standardText: '--',
  cheapText: '--',
  advanceText: '--',
  economyDiscount: '',
  businessDiscount: '',
  firstDiscount: '',
  context: undefined as LoginContext | undefined,
  isOpenBookFlight: false,
  flightStandardData: {} as Record<string, RankStandard>,
  isOpenInternational: false,
  interFlight: {
    standardText: '--',
    cheapText: '--',
    advanceText: '--',
    economyDiscount: '--',
    businessDiscount: '--',
    firstDiscount: '--',
    flightStandardData: {} as Record<string, RankStandard>,
    isOpenBookFlight: false,
  },
  isShowRankStandardControl: isEdition('pel'),
  items: [getLan('module.domesticFlight'), getLan('module.interFlight')],
  current: 0,
})
