import { prefectures } from '../data/prefectures.ts'

export interface Place {
  name: string
  code: string
  /** Of a town: the city that it belongs to. */
  parentName?: string
  parentCode?: string
}

/** Texts of several words, cut after each `size`. */
export function inPieces(text: string, size: number): string[][] {
  const words = text.split(' ')
  return words.flatMap((_, at) => (at % size ? [] : [words.slice(at, at + size)]))
}

/** The cities within the country, each followed by its towns. */
export const places: Place[] = prefectures
  .trim()
  .split('\n')
  .flatMap((line) => {
    const [[parentName = '', parentCode = ''] = [], ...towns] = inPieces(line, 2)
    return [
      { name: parentName, code: parentCode },
      ...towns.map(([name = '', code = '']) => ({ name, code, parentName, parentCode })),
    ]
  })

const byName = new Map(places.toReversed().map((place) => [place.name, place]))
export const nameOfCity = (code: string): string => places.find((place) => place.code === code)?.name ?? ''
export const codeOfCity = (name: unknown): string => byName.get(String(name))?.code ?? ''
