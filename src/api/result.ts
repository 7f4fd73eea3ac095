/** The platform sends a code as a number or as a text. Compare it with `codeIs`. */
export type Code = number | string | null

/** What most calls answer. A member that the platform left out is null. */
export interface ServiceResult<Data = unknown> {
  code: Code
  data: Data | null
  message: string | null
}

/** Whether a switch is set, which arrives as a boolean, a number or a text. */
export const isOn = (value: unknown): boolean => ['true', '1'].includes(String(value))

/** Whether a code, or the code of an answer, is one of these: 200 and "200" are the same. */
export function codeIs(codeOrAnswer: unknown, ...codes: number[]): boolean {
  const code =
    typeof codeOrAnswer === 'object' ? (codeOrAnswer as { code?: unknown } | null)?.code : codeOrAnswer
  return codes.some((expected) => String(expected) === String(code))
}

/** The service was too busy to look: whatever its answer lacks may well be there. */
export const isBusy = (answer: { code?: unknown } | null | undefined): boolean => {
  const code = Number(answer?.code)
  return code >= 500 && code < 600
}
