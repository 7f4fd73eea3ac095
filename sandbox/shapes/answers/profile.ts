import { envelope, fields, page, perhapsEnvelope, sometimes, type Answers } from './notation.ts'

// Nothing at all after a change; a reason when it was refused.
const refusal = fields('message')

/** What users look after themselves: their data, agents and papers, and the titles for their invoices. */
export const profile: Answers = {
  '/travel/base/modifyUserGender': refusal,
  '/travel/base/modifyUserEmail': refusal,
  '/travel/base/modifyUserPhone': refusal,
  '/travel/base/modifyUserIdNumber': refusal,
  '/travel/base/modifyUserCostCenter': refusal,
  '/travel/base/updateUserDepart': envelope('value'),
  '/travel/base/getUserAgentList': perhapsEnvelope({
    ...fields('code message'),
    result: fields('userAgentID userAgenName'),
  }),
  '/travel/base/updateUserAgentByUserId': envelope('value'),
  '/travel/home/getIdentificationByUserId': perhapsEnvelope(
    envelope({
      userInfo: fields('userId userCnName cardEnglishName nationalityName birthday sex'),
      identificationInfo: {
        ...fields('idType idNumber expirationDate userId cid'),
        ...sometimes('idTypeName'),
      },
    }),
  ),
  '/travel/home/getIdentificationEnum': perhapsEnvelope(envelope(fields('enumid enumvalue gid'))),
  '/travel/home/addUserIdentification': envelope('value'),
  '/travel/home/getCountryList': perhapsEnvelope(envelope(fields('name firstLetter'))),
  '/travel/home/getInvoiceList': page({
    ...fields('id taxpayer taxNum taxAddress taxPhone taxBankName taxBankNum'),
    ...sometimes('qrcodeImgStr'),
  }),
}
