/*
 * Compares the shift at one place inside the rectangle taken for China with one outside it, where
 * the position must stay as it was.
 */
import { expect, it } from 'vitest'
import { toChineseMap } from './location'

it.each([
  ['Beijing', [39.915, 116.404], [39.9164043, 116.4102445]],
  ['Paris', [48.8566, 2.3522], [48.8566, 2.3522]],
] as const)('%s on a Chinese map', (_, [latitude, longitude], [north, east]) => {
  const shifted = toChineseMap({ latitude, longitude })
  expect(shifted.latitude).toBeCloseTo(north, 6)
  expect(shifted.longitude).toBeCloseTo(east, 6)
})
