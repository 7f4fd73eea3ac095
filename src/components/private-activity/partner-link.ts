import type { Activity, LinkParameter, SignOn } from '@/api/records/activity'
import type { User } from '@/api/records/people'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'

/** Who opens an activity; `mpuic` is what the platform has made of the phone number and the id. */
export type Visitor = Pick<Partial<User>, 'userId' | 'userCnName' | 'mobilePhone' | 'idNumber'> & {
  mpuic: string
}

export interface PartnerLink {
  url: string
  /** Set where the partner signs the person on: the platform gives the address for it. */
  signOn?: SignOn
  /** Not for this kind of phone. */
  isHidden: boolean
}

/** What a dynamic parameter stands for, how the sign-on calls it, and whether the partner has to sign people on for it. */
const dynamic: Record<
  string,
  (activity: Activity, who: Visitor) => [value: unknown, name?: string, isSignOn?: true]
> = {
  userId: (_, { userId }) => [userId, 'employeeUserId'],
  mpuic: (_, { mpuic }) => [mpuic],
  userName: (_, { userCnName }) => [userCnName],
  employeeId: (_, { mobilePhone }) => [mobilePhone, 'employeeId'],
  partnerEmployeeId: (_, { idNumber }) => [idNumber, 'employeeId', true],
  employeePhone: (_, { mobilePhone }) => [mobilePhone, 'employeePhone'],
  costCenter: ({ articleTitle }) => [articleTitle, 'costcenter', true],
  employeeName: (_, { userCnName }) => [userCnName, 'employeeName'],
}

/** Partners read the values as they stand: only what would cut the link is escaped. */
export const inLink = (value: unknown): string =>
  isNullOrUndefined(value) ? '' : String(value).replace(/[&#\s]/g, encodeURIComponent)

/** The address of an activity with what the partner is to know of the person. */
export function partnerLink(activity: Activity, who: Visitor, deviceType: string): PartnerLink {
  const address = activity.articleUrl ?? ''
  const at = address.indexOf('params')
  const parameters = at < 0 ? undefined : readParameters(address.slice(at + 'params='.length))
  if (!parameters) return { url: address, isHidden: isOn(activity.isHide) }

  const signOn: SignOn = {
    source: activity.sourceCode || 'ctrip',
    corpPayType: 'public',
    ...Object.fromEntries(
      [
        'employeeId',
        'employeePhone',
        'employeeName',
        'initpage',
        'costcenter',
        'employeeUserId',
        'callback',
      ].map((name) => [name, '']),
    ),
  }
  let isSignedOn = false as boolean
  const query = parameters.map(({ type, key, value = '' }) => {
    const isDynamic = type === 'dynamic'
    const found = isDynamic && Object.hasOwn(dynamic, key) ? dynamic[key]!(activity, who) : undefined
    const [given, name, isSignOn] = found ?? [value, isDynamic ? undefined : key]
    const text = String(given ?? '')
    if (name) signOn[name] = text
    isSignedOn ||= !!isSignOn
    // An identity number goes to the partner by the sign-on only, never in an address.
    return key === 'partnerEmployeeId' && isDynamic ? '' : `${inLink(key)}=${inLink(text)}`
  })
  const isExcluded = parameters.some(
    ({ type, key, value }) => type !== 'dynamic' && key === 'excludeDeviceType' && value === deviceType,
  )
  return {
    url: (address.slice(0, at) + query.filter(Boolean).join('&')).replace(/[?&]$/, ''),
    ...(isSignedOn && { signOn }),
    isHidden: isOn(activity.isHide) || isExcluded,
  }
}

/** Editors write the list with single quotes. */
function readParameters(text: string): LinkParameter[] | undefined {
  try {
    const list: unknown = JSON.parse(text.replaceAll("'", '"'))
    return Array.isArray(list) ? (list as LinkParameter[]) : undefined
  } catch {
    console.warn('an activity whose parameters can’t be read')
    return undefined
  }
}
