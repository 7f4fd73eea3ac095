const KINDS = [/[A-Z]/, /[a-z]/, /\d/, /[^A-Za-z\d]/]

/** Whether a new password has a capital, a small letter, a digit and another sign. */
export const checkPassword = (password: string): boolean => KINDS.every((kind) => kind.test(password))
