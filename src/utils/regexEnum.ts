/** What people type into fields. All but the two that clean a value match it as a whole. */
export const regexEnum = {
  NUMBER: /^\d*$/,
  NUMBER_LETTER: /^[\da-zA-Z]*$/,
  /** One decimal at most; a point may still wait for its digit. */
  NUMBER_DOT: /(^[1-9]\d*\.?\d{0,1}$)|(^0(\.\d{1})?$)/,
  /** Two decimals at most. */
  NUMBER_SECOND: /(^[1-9]\d*\.?\d{0,2}$)|(^0(\.\d{1,2})?$)/,
  USERNAME: /^(\d{12}|1[35789]\d{9})$/,
  /** Of the mainland, or of anywhere else with its country code. */
  MOBILE: /^(1[3-9]\d{9}|\+\d{8,15})$/,
  /** A mobile number, or a landline with or without its area code. */
  PHONE_NUMBER: /^(1[3-9]\d{9}|(\d{3,4}-)?\d{7,8})$/,
  EMAIL:
    /^((\w+)|(\w+[!#$%&'*+\-,./=?^_`{|}~\w]*[!#$%&'*+\-,/=?^_`{|}~\w]))@((\[[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\.)|(([a-zA-Z0-9-]+\.)+))([a-zA-Z]{2,10}|[0-9]{1,3})(\]?)$/,
  PASSWORD: /^[^\u4e00-\u9fa5\s]{6,16}$/,
  REPLACE_NUMBER_DOT: /[^\d.]/g,
  REPLACE_NUMBER: /\D/g,
  ID_NUMBER: /^(\d{15}|\d{17}[\dXx])$/,
  USERCNNAME: /^[\u4e00-\u9fa5\uf900-\ufa2d·]{2,20}$/,
  FIRSTNAME: /^[a-zA-Z]{1,20}$/,
  LASTNAME: /^[a-zA-Z]{1,15}$/,
}

export function verify(type: keyof typeof regexEnum, value: string | number): boolean {
  // `search` starts at the front each time, whatever a global pattern remembers.
  return String(value).search(regexEnum[type]) >= 0
}
