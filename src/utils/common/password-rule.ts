export interface PasswordVerdict {
  isValid: boolean
  message: string
}

const kindsOfSign = [/[a-z]/, /[A-Z]/, /\d/, /[!-/:-@[-_{-~]/]
const guessable =
  /qweasdzxc|1qaz2wsx|root|admin|password|qwertyuiop|asdfghjkl|zxcvbnm|1234567890|qwerty|abc123|letmein|welcome|passw0rd/
const orderedSigns = ['0123456789', 'abcdefghijklmnopqrstuvwxyz']
const keyboardRows = ['1234567890', 'qwertyuiop', 'asdfghjkl', 'zxcvbnm', '!@#$%^&*()']

/** Each refusal with its reason; the first that applies is shown. */
const refusals: [message: string, applies: (password: string, userName: string) => boolean][] = [
  ['密码长度必须至少为12位', (password) => password.length < 12],
  [
    '密码必须包含字母、数字和符号中的至少三种',
    (password) => kindsOfSign.filter((kind) => kind.test(password)).length < 3,
  ],
  [
    '密码不能包含3个以上连续数字或字母（如123/abc/666）',
    (password) => /(.)\1\1/s.test(password.toLowerCase()) || hasRunOf(orderedSigns, password),
  ],
  ['密码包含易被推测的字段', (password) => guessable.test(password.toLowerCase())],
  ['密码包含键盘上相邻按键的字符组合', (password) => hasRunOf(keyboardRows, password)],
  [
    '密码不能包含用户名或用户名包含密码',
    (password, userName) => !!userName && (password.includes(userName) || userName.includes(password)),
  ],
]

/** The strict rule for passwords, which firms with the SMS reset apply. */
export function validatePassword(userName: string, password: string): PasswordVerdict {
  const refusal = refusals.find(([, applies]) => applies(password, userName))
  return { isValid: !refusal, message: refusal ? refusal[0] : '密码符合要求' }
}

/** Whether three signs in a row stand next to one another in one of the rows, in either direction. */
function hasRunOf(rows: string[], password: string): boolean {
  const bothWays = rows.flatMap((row) => [row, [...row].toReversed().join('')])
  const signs = [...password.toLowerCase()]
  return signs.some(
    (_, at) => at >= 2 && bothWays.some((row) => row.includes(signs.slice(at - 2, at + 1).join(''))),
  )
}
