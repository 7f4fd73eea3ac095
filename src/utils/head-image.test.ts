/*
 * Checks that line breaks vanish from a picture's address and that a value without a slash yields
 * a drawn figure.
 */
import { expect, test } from 'vitest'
import { headImageOf } from './head-image'

test.each([
  ['https://pictures.example/li\r\nlan.png', 0, 'https://pictures.example/lilan.png'],
  ['none', 0, '/static/icon/woman.png'],
  [undefined, 1, '/static/icon/man.png'],
])('the picture %j of a person of sex %i', (headPortrait, sex, shown) => {
  expect(headImageOf({ headPortrait, sex })).toBe(shown)
})
