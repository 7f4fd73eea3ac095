/** The kind of a trip decides what its application asks for. Most switches are "1" or "0". */
export interface TravelType {
  id: string
  paramValue: string
  paramOrder: number
  /** 0 trip, 1 car, 2 international, 3 dispatch to a site, 4 recuperation, 5 family visit. */
  applyTypes: number[]
  /** "1": its dates carry times. */
  travelTypeSpot: '0' | '1'
  /** "1": at least one attachment. */
  accessory: '0' | '1'
  /** "1": the application names a cost item, with this label. */
  nameControl: '0' | '1'
  showName: string
  hasRequired: '0' | '1'
  tabType: 'input' | 'select'
  /** "2": the finance system controls its budget. */
  budget: '0' | '2'
}

const trip = (id: string, paramValue: string, special: Partial<TravelType> = {}): TravelType => ({
  id,
  paramValue,
  paramOrder: Number(id) % 100,
  applyTypes: [0],
  travelTypeSpot: '0',
  accessory: '0',
  nameControl: '0',
  showName: '费用项目',
  hasRequired: '0',
  tabType: 'select',
  budget: '0',
  ...special,
})

export const travelTypes: TravelType[] = [
  trip('3001', '会议', { accessory: '1' }),
  trip('3002', '项目实施'),
  trip('3003', '客户拜访', { travelTypeSpot: '1' }),
  trip('3004', '培训', { nameControl: '1', hasRequired: '1', showName: '培训项目', tabType: 'input' }),
  trip('3007', '展会', { budget: '2' }),
  trip('3005', '国际出差', { applyTypes: [2] }),
  trip('3006', '现场派工', { applyTypes: [3] }),
]
