/** The platform sends a code as a number or as a text. Compare it with `codeIs`. */
export type Code = number | string | null

/** What most calls answer. A member that the platform left out is null. */
export interface ServiceResult<Data = unknown> {
  code: Code
  data: Data | null
  message: string | null
}

/** Whether a code, or the code of an answer, is one of these: 200 and "200" are the same. */
export function codeIs(codeOrAnswer: unknown, ...codes: number[]): boolean {
  const code =
    typeof codeOrAnswer === 'object' ? (codeOrAnswer as { code?: unknown } | null)?.code : codeOrAnswer
  return codes.some((expected) => String(expected) === String(code))
}
