/** Something that a person can do with what a card or a page shows. `ActionButtons` renders it. */
export interface Action {
  text: string
  isStrong?: boolean
  run(): Promise<unknown>
}
