/*
 * Checks search by writing, pinyin and initials. Learnt sounds stay in the module from test to
 * test, so the first test, which needs them unknown at its start, must run before the others.
 */
import { expect, test } from 'vitest'
import { findByName, findNames, learnSounds, mayFindMore } from './find-names'

const cities = ['北京', '重庆', '厦门', '西安', '上海虹桥', '苏州12店', 'Hong Kong 香港', '乐清', '都匀']
const find = (keyword: string) => findByName(cities, keyword, (name) => name)

test('names are found as written at once, by pinyin and initials as soon as those are known', async () => {
  expect([find('京'), find('bj')]).toEqual([['北京'], []])
  const learning = learnSounds(cities)
  // Learning is counted before its first await, so this holds at once; 京 isn't Latin and gains
  // nothing from sounds.
  expect([mayFindMore('bj'), mayFindMore('京')]).toEqual([true, false])
  await learning
  expect(mayFindMore('bj')).toBe(false)
  const found = [
    '',
    'bj',
    'BeiJ',
    'chongq',
    'xiam',
    'hongqiao',
    'ei',
    'xg',
    'suzhou12',
    'sz12d',
    'kong',
    'yueqing',
    'duy',
    '火星',
  ].map(find)
  // In beijing syllables begin at 0 and 3, so ei, at 1, finds nothing; hongqiao matches 上海虹桥 from
  // 8.
  expect(found).toEqual([
    cities,
    ['北京'],
    ['北京'],
    ['重庆'],
    ['厦门'],
    ['上海虹桥'],
    [],
    ['Hong Kong 香港'],
    ['苏州12店'],
    ['苏州12店'],
    ['Hong Kong 香港'],
    ['乐清'],
    ['都匀'],
    [],
  ])
})

test('hits are looked for only as far as somebody asks for them', async () => {
  await learnSounds(cities)
  const read: string[] = []
  // Taking one hit closes the generator, so names after 厦门 aren't read.
  const [first] = findNames(cities, 'xiam', (name) => (read.push(name), name))
  expect([first, read]).toEqual(['厦门', ['北京', '重庆', '厦门']])
})

test('a key typed into 3,000 names is answered within a frame', async () => {
  // Numbers make the names distinct, so 3,000 sounds are learnt before the clock starts.
  const many = Array.from({ length: 3000 }, (_, at) => `${cities[at % cities.length]}${at}号`)
  await learnSounds(many)
  const start = performance.now()
  for (let time = 0; time < 10; time++) findByName(many, 'shanghaih', (name) => name)
  expect((performance.now() - start) / 10).toBeLessThan(16)
})
