/** What the map vendors of the sandbox know: the larger cities, and in each of them the same kinds of places. */

export interface LngLat {
  lng: number
  lat: number
}

/**
 * The name lacks its 市, while the province is written in full; addressOf and findPlaces rely on
 * that.
 */
interface City {
  name: string
  province: string
  center: LngLat
}

/**
 * Four words make a city: province, name, longitude and latitude. A missing or extra word would
 * shift all cities after it.
 */
const table = `北京市 北京 116.407 39.904 天津市 天津 117.2 39.085 河北省 石家庄 114.515 38.042 山西省 太原 112.549 37.871
内蒙古自治区 呼和浩特 111.749 40.842 辽宁省 沈阳 123.431 41.806 辽宁省 大连 121.615 38.914 吉林省 长春 125.324 43.817
黑龙江省 哈尔滨 126.535 45.803 上海市 上海 121.474 31.23 江苏省 南京 118.797 32.06 江苏省 苏州 120.585 31.299
浙江省 杭州 120.155 30.274 浙江省 宁波 121.55 29.875 安徽省 合肥 117.227 31.821 福建省 福州 119.296 26.074
福建省 厦门 118.089 24.48 江西省 南昌 115.858 28.683 山东省 济南 117.12 36.651 山东省 青岛 120.383 36.067
河南省 郑州 113.625 34.747 湖北省 武汉 114.305 30.593 湖南省 长沙 112.939 28.228 广东省 广州 113.264 23.129
广东省 深圳 114.058 22.543 广西壮族自治区 南宁 108.366 22.817 海南省 海口 110.199 20.044 重庆市 重庆 106.551 29.563
四川省 成都 104.066 30.573 贵州省 贵阳 106.63 26.647 云南省 昆明 102.833 24.881 云南省 楚雄 101.546 25.042
云南省 大理 100.268 25.606 西藏自治区 拉萨 91.14 29.645 陕西省 西安 108.94 34.342 甘肃省 兰州 103.834 36.061
青海省 西宁 101.778 36.617 宁夏回族自治区 银川 106.231 38.487 新疆维吾尔自治区 乌鲁木齐 87.617 43.826`
const words = table.split(/\s+/)

export const cities: City[] = Array.from({ length: words.length / 4 }, (_, at) => {
  const [province = '', name = '', lng, lat] = words.slice(at * 4, at * 4 + 4)
  return { name, province, center: { lng: Number(lng), lat: Number(lat) } }
})

const kinds = [
  '火车站',
  '机场',
  '市政府',
  '人民医院',
  '中医院',
  '大学',
  '理工大学',
  '图书馆',
  '博物馆',
  '体育中心',
]
const more = [
  '会展中心',
  '科技园',
  '软件园',
  '国际酒店',
  '商务酒店',
  '江畔酒店',
  '客运站',
  '植物园',
  '老城',
  '美术馆',
]
/**
 * Numbers run from 1 to 23, so a search for 创新大厦1 finds eleven towers in each city: 1 and 10 to
 * 19.
 */
const towers = Array.from({ length: 23 }, (_, at) => `创新大厦${at + 1}号楼`)

/** The same for the same text, and spread evenly. */
const dice = (text: string): number =>
  [...text].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 99_991, 7) / 99_991

/**
 * Moves at most 0.06 degrees in longitude and 0.045 in latitude. The added 北 gives the second
 * throw a key of its own; otherwise all places would lie on one diagonal.
 */
const beside = ({ lng, lat }: LngLat, name: string): LngLat => ({
  lng: lng + (dice(name) - 0.5) * 0.12,
  lat: lat + (dice(`${name}北`) - 0.5) * 0.09,
})

/** Every city has them. */
export const districts = ['城中区', '新城区', '高新区', '开发区']
const streets = ['人民路', '科苑路', '滨江大道', '学院街', '中山路', '文化巷']

export interface Address {
  country: string
  province: string
  city: string
  district: string
  street: string
  number: string
}

/**
 * Measured in degrees, not in kilometres.
 */
const FAR = 1.2

/** Undefined far from any city that the vendor knows. */
export function addressOf({ lng, lat }: LngLat): Address | undefined {
  const distance = ({ center }: City): number => Math.hypot(center.lng - lng, center.lat - lat)
  // toSorted leaves the shared list as it is. Sorting in place would change which city drawMap
  // opens with.
  const nearest = cities.toSorted((a, b) => distance(a) - distance(b))[0]!
  if (distance(nearest) > FAR) return undefined
  // Three decimals make all points of one small cell share the same address.
  const block = `${lng.toFixed(3)},${lat.toFixed(3)}`
  // The first entry of the list is part of the key, so district and street are chosen
  // independently. The throw stays below 1, so the index stays inside the list.
  const of = (list: string[]): string => list[Math.floor(dice(block + list[0]) * list.length)]!
  return {
    country: '中国',
    province: nearest.province,
    city: `${nearest.name}市`,
    district: of(districts),
    street: of(streets),
    number: `${Math.floor(dice(block) * 300) + 1}号`,
  }
}

export const addressText = ({ province, city, district, street, number }: Address): string =>
  [province === city ? '' : province, city, district, street, number].join('')

export interface Place {
  name: string
  address: string
  location: LngLat
}

const placesOf = ({ name: city, center }: City): Place[] =>
  [...kinds, ...more, ...towers].map((kind) => {
    // The offset is far smaller than FAR, so addressOf finds a city. The key is the full place
    // name, which lets pointOf('杭州机场') return this very location.
    const location = beside(center, city + kind)
    return { name: city + kind, address: addressText(addressOf(location)!), location }
  })

/** The nearest first, as vendors list what lies around a point. */
export function placesAround({ lng, lat }: LngLat): Place[] {
  const distance = ({ location }: Place): number => Math.hypot(location.lng - lng, location.lat - lat)
  // Far from every known city there is no address, and the list is empty.
  const { city } = addressOf({ lng, lat }) ?? {}
  return city ? findPlaces('', city).toSorted((a, b) => distance(a) - distance(b)) : []
}

/**
 * An empty city means all of them, and an empty keyword matches every place. The city need only
 * contain the known name, so 杭州 and 杭州市 both work. Results follow the order of the table.
 */
export const findPlaces = (keyword: string, city: string): Place[] =>
  cities
    .filter(({ name }) => !city || city.includes(name))
    .flatMap(placesOf)
    .filter(({ name, address }) => name.includes(keyword) || address.includes(keyword))

/** An address begins with its city; what follows lies somewhere in it. */
export function pointOf(address: string): LngLat | undefined {
  const city = cities.find(({ name }) => address.includes(name))
  if (!city) return undefined
  // Drops the city and whatever stands before it. 杭州, 杭州市 and 浙江省杭州市 leave nothing and give the
  // centre; 杭州市人民路 leaves 人民路 and gives a point beside it.
  const rest = address.slice(address.indexOf(city.name) + city.name.length).replace(/^市/, '')
  return rest ? beside(city.center, address) : city.center
}
