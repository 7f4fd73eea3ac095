/*
 * Checks that a place goes from choice to location and back into its own group, even where another
 * group lists a place of that name.
 */
import { expect, test } from 'vitest'
import { choiceOf, locationGroups, locationOf } from './zones'

const surroundings = {
  circles: [],
  zones: {
    business: [{ areaId: 402, areaName: '国贸' }],
    subway: [{ areaId: '', areaName: '国贸' }],
  },
}

test('a station and the quarter around it can both be chosen, though they have one name', () => {
  const groups = locationGroups(surroundings).map(({ name }) => name)
  expect(groups).toEqual(['hotShanQuan', 'subway'])
  for (const name of groups) {
    const choice = { [name]: ['国贸'] }
    expect(choiceOf(locationOf(choice, surroundings), surroundings)).toEqual(choice)
  }
  // The keyword is one that the listed quarter doesn't ask by, and the id is text here but a
  // number above; neither may prevent the match.
  const typed = { name: '国贸', query: { keyword: '国贸', businessZoneId: '402' } }
  expect(choiceOf({ place: typed }, surroundings)).toEqual({ hotShanQuan: ['国贸'] })
})
