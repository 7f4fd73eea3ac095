import { getLan } from '@/locales'

/** What every login asks for, named so that phones offer the right keyboard and what they have stored. */
export const loginFields = () => ({
  account: {
    icon: 'user',
    name: 'username',
    autocomplete: 'username',
    autocapitalize: 'off',
    spellcheck: 'false',
  },
  password: {
    icon: 'lock',
    label: '密码',
    name: 'password',
    autocomplete: 'current-password',
    maxlength: '64',
    placeholder: getLan('login.passWordPH'),
  },
  mobile: {
    icon: 'phone',
    type: 'tel',
    name: 'mobile',
    autocomplete: 'tel-national',
    placeholder: getLan('login.mobilePH'),
  },
  // Each change of a whole code has it checked, and too many wrong ones lock the account.
  smsCode: { icon: 'shield', maxlength: '6', placeholder: getLan('login.smsPH') },
})
