/** Holds the company's name and tax number. */
const code =
  'data:image/gif;base64,R0lGODdhQgBCAIAAAAAAAP///ywAAAAAQgBCAAAC/4SPGKHrax5MLTKKM51WXq8BExce3mNlqHil5jnCLQu7m2OzTU2fVRILzlykzix2+/1Wq+Ww50y+pEJjdQrVaZVb7BWUJeK0xW75e5TcymJpTox8NeXPNjDNA5P2H19Whuenl+Y0KARW4tVnF9dYl6jhyLhIRpkIOGjHhYbZKUh5RvjnGfc2aiiz01eKZcr0CahqlMPWE3sX+prrt4bZ23ulikg3a7tqaaaGKyp7Ova6qdxspTx8a1rsZozKx4Mddld4rDK+HCo+p/sYTHeuOBw9hy5d2f0YP0aV+h5Ijt8Mj5+8LrT6ETPmb9sTPgUPMatXbZ0oVuoYCnwmMYqiee3cFu4rqBHOvoDXklETWcxiSligjjlC80/hypXu0j3E15EdylYEed4a6JDVyXblLNYKimzoUGgbie4UyckjU6gtjUbUidBkJFJJR1HLc4/oT6lVfUGslS1cJYD5snrDMHASW3vsmL5FytElMru8zrbFm1Wuz49q4y7TqFLh0XIhKpr95bTnUoxcJdLtOlnoVpp91WlaCymqNcotEY8sWlosaZiKywr+uhq1K70lhWFuOhv2W9vfPtdMjQqkX3emqc5survnS48htYrLDVEbxZvRWx+HDJT5Qd2y4ZLW1jAseNBTq2dHq9b0dM69CgAAOw=='

/**
 * Keyed by company number; the numeric key 1001 is stored as the text "1001", so a lookup by a
 * textual cid finds it. Other companies have no entry and give undefined, although the type
 * promises a list, so a reader needs a fallback. This is one plain object for the whole process,
 * not a piece of memory(): changing a row changes it for every platform.
 */
export const invoiceTitles: Record<string, Record<string, string>[]> = {
  1001: [
    {
      id: '1',
      taxpayer: '晨岭科技有限公司',
      taxNum: '91110108MA01ABCD2X',
      taxAddress: '北京市海淀区西土城路 8 号',
      taxPhone: '010-62000001',
      taxBankName: '城市商业银行海淀支行',
      taxBankNum: '1100 1085 9000 5300 0017',
      qrcodeImgStr: code,
    },
    {
      id: '2',
      taxpayer: '晨岭科技有限公司上海分公司',
      taxNum: '91310115MA1H2345X6',
      taxAddress: '上海市浦东新区张杨路 500 号',
      taxPhone: '021-58000002',
      taxBankName: '城市商业银行浦东支行',
      taxBankNum: '3100 1522 7000 5000 1234',
    },
  ],
}
