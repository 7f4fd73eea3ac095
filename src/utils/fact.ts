/** One thing that a record says, as a row of its page shows it. */
export interface Fact {
  label: string
  text: string
}
