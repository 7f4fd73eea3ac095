import { bundleScript } from '../../build/frames.ts'
import { File, type Area } from '../area.ts'
import { addressOf, addressText } from '../maps/world.ts'
import { Refusal, status } from '../server/refusal.ts'

/** How the vendors behave: their script isn't there, does nothing, or doesn't accept the key. */
const moods = ['', 'missing', 'silent', 'refusing'] as const
type Mood = (typeof moods)[number]

/** For all browsers: a frame without an origin sends no cookie by which one platform could be told from another. */
let mood: Mood = ''
const scripts = new Map<string, Promise<string>>()

const scriptOf = (vendor: string) => async (): Promise<File> => {
  if (mood === 'missing') throw new Refusal(status.unknownPath, 'the map vendor is out of reach')
  if (!scripts.has(vendor)) scripts.set(vendor, bundleScript(`sandbox/maps/${vendor}.ts`))
  const script = mood === 'silent' ? '' : await scripts.get(vendor)!
  const refusal = `globalThis.isMapRefusing = ${mood === 'refusing'};`
  return new File('text/javascript', refusal + script)
}

/** The browser interfaces of two map vendors, and the web service of one. No platform of ours, and no protocol. */
export const maps: Area = {
  everyone: {
    'GET /sandbox/maps/gaode.js': scriptOf('gaode'),
    'GET /sandbox/maps/baidu.js': scriptOf('baidu'),
    'GET /sandbox/maps/reverse_geocoding/v3/'(_, { query }) {
      const [lat = 0, lng = 0] = (query.get('location') ?? '').split(',').map(Number)
      const found = mood ? undefined : addressOf({ lng, lat })
      const { number, ...address } = found ?? { number: '' }
      const result = found && {
        location: { lng, lat },
        formatted_address: addressText(found),
        addressComponent: { ...address, street_number: number },
        cityCode: 1,
      }
      const callback = (query.get('callback') ?? '').replace(/\W/g, '')
      return new File('text/javascript', `${callback}(${JSON.stringify({ status: found ? 0 : 1, result })})`)
    },
    /** What a vendor's own page says to whoever wants to be led somewhere. */
    'GET /sandbox/maps/marker'(_, { query }) {
      const [name, position] = ['name', 'position'].map((field) =>
        (query.get(field) ?? '').replace(/[<&]/g, ''),
      )
      return new File(
        'text/html; charset=utf-8',
        `<meta name="viewport" content="width=device-width"><h1>${name}</h1><p>${position}</p>`,
      )
    },
    /** One of `moods` as text; an empty one is the good mood. */
    '/sandbox/maps'(text: string) {
      mood = moods.find((known) => known === text) ?? ''
      return new File('text/plain', mood)
    },
  },
}
