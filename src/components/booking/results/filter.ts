/** One side of a filter; without a choice everything passes it. */
export interface FilterGroup {
  name: string
  title: string
  options: readonly { value: string; text: string }[]
  isMultiple?: boolean
}

/** What is chosen, by the names of the groups. */
export type Choices = Record<string, string[]>

export const isFiltering = (choices: Choices | undefined): boolean =>
  Object.values(choices ?? {}).some((values) => values.length)
