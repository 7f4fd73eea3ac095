/** Something that a person can do with what a card or a page shows. `ActionButtons` renders it. */
export interface Action {
  text: string
  isStrong?: boolean
  /** Whether it can be done isn't known yet: its button holds the place. */
  isWaiting?: boolean
  run(): Promise<unknown>
}
