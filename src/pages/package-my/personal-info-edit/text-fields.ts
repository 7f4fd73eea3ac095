import { firstFailure, isEmail } from '@/components/form/checks'
import { textsOf } from '@/locales'
import { mailDealWith, mobilePhoeDealWith, paperDealWith } from '@/utils/masks'
import { checkPaper, plainNumber } from '@/utils/identity-numbers'
import { isMobile, plainMobile } from '@/utils/phone-numbers'

export type TextType = 'email' | 'phone' | 'idNumber'

interface TextField {
  /** The name that the record and the request have for it. */
  field: 'email' | 'mobilePhone' | 'idNumber'
  call: 'modifyUserEmail' | 'modifyUserPhone' | 'modifyUserIdNumber'
  mask: (text: string) => string
  /** What is meant by the typed text, and sent. */
  plain: (text: string) => string
  isGood: (text: string) => boolean
  /** Typed input is not given up without a question. */
  isGuarded: boolean
  inputmode: 'email' | 'tel' | 'text'
  /** What nobody can guess. */
  hint?: string
  texts: { title: string; label: string; isEmpty: string; isSame: string; isWrong: string }
}

const text = textsOf('personal_info')

/** Built when a page opens, since it holds texts. */
const textFields = (): Record<TextType, TextField> => ({
  email: {
    field: 'email',
    call: 'modifyUserEmail',
    mask: mailDealWith,
    plain: (typed) => typed.trim(),
    isGood: isEmail,
    isGuarded: false,
    inputmode: 'email',
    texts: {
      title: text('modifyEmail'),
      label: 'Email',
      isEmpty: text('emialIsEmpyt'),
      isSame: text('sameEmailInfo'),
      isWrong: text('wrongFormatEmail'),
    },
  },
  phone: {
    field: 'mobilePhone',
    call: 'modifyUserPhone',
    mask: mobilePhoeDealWith,
    plain: plainMobile,
    isGood: isMobile,
    isGuarded: true,
    inputmode: 'tel',
    hint: '境外手机号码请以+和国家或地区代码开头，如+85261234567',
    texts: {
      title: text('modifyPhone'),
      label: text('phone'),
      isEmpty: text('phoneIsEmpty'),
      isSame: text('sameMobilePhone'),
      isWrong: '手机号码格式错误',
    },
  },
  idNumber: {
    field: 'idNumber',
    call: 'modifyUserIdNumber',
    mask: paperDealWith,
    plain: plainNumber,
    isGood: checkPaper,
    isGuarded: true,
    inputmode: 'text',
    hint: '没有居民身份证的，可填写护照、港澳台居民来往内地通行证或居住证号码',
    texts: {
      title: text('modifyId'),
      label: text('id'),
      isEmpty: text('idIsEmpty'),
      isSame: text('sameIdNumber'),
      isWrong: text('wrongFormatId'),
    },
  },
})

export const textField = (type: TextType): TextField => textFields()[type]

/** What is wrong with the typed text, if anything. */
export function problemOf(type: TextType, typed: string, old: string): string {
  const { isGood, texts } = textField(type)
  return (
    firstFailure([
      [!typed, texts.isEmpty],
      [typed === old, texts.isSame],
      [!isGood(typed), texts.isWrong],
    ]) ?? ''
  )
}
