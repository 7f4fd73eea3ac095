/** What the smart assistant is asked about. */
export const assistantAgent = {
  /** Anything. */
  PTWD: 0,
  /** The travel policy. */
  ZCJD: 1,
  /** Subsidies; the answers carry data. */
  ZNBZ: 2,
} as const
