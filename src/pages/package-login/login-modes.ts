export type LoginForm = 'password' | 'verification'

/**
 * The forms that the platform's login mode offers, the first of them shown first. While the mode is on its way people
 * may begin to type: most platforms ask for account and password.
 */
export function formsOf(loginMode: number): LoginForm[] {
  const modes: Record<number, LoginForm[]> = {
    0: ['password'],
    1: ['password'],
    2: ['verification'],
    3: ['password', 'verification'],
    // Here the password form asks for an SMS code too.
    5: ['password'],
  }
  return modes[loginMode] ?? ['verification', 'password']
}
