/*
 * Drives the login routes of a sandbox through test phones, each with its own cookies. The tests
 * send wrong and right credentials in a fixed order and mostly end by asking whoIsIn, since an
 * answer code alone does not show whether a session was opened. Order matters throughout: guesses,
 * SMS codes and sessions carry over from one step to the next within a test.
 */
import { sm2 } from 'sm-crypto-v2'
import { expect, test, vi } from 'vitest'
import { protocol } from '../env/protocol.ts'
import { byPassword, credential, encrypted, passwordOf, startSandbox, type Phone } from './test-client.ts'

/**
 * The text is turned into Base64 before it is encrypted, and the final 0 selects the C1C2C3 layout
 * of the cipher text; the library would otherwise use C1C3C2.
 */
const underSm2 = (text: string): string =>
  sm2.doEncrypt(Buffer.from(text).toString('base64'), protocol.sm2PublicKey, 0)

/** The name of whoever is logged in, and the company. */
async function whoIsIn(phone: Phone): Promise<string> {
  // Without a session the answer has no userVO, which becomes 'nobody' here.
  const { userVO } = (await phone.post('/travel/loginContext')).data
  return userVO ? `${userVO.userName} ${userVO.cid}` : 'nobody'
}

// Each row holds a description, the request, the fields in which the answer differs from a plain
// success, and who is logged in afterwards.
test.each([
  ['a name and its password', byPassword('lilan', passwordOf('lilan')), {}, 'lilan 1001'],
  [
    'the mobile number in place of the name',
    byPassword('13800002001', passwordOf('lilan')),
    {},
    'lilan 1001',
  ],
  [
    'the national cipher',
    { ...byPassword('lilan', ''), userName: underSm2('lilan'), loginPssd: underSm2(passwordOf('lilan')) },
    {},
    'lilan 1001',
  ],
  ['a wrong password', byPassword('lilan', 'guess'), { message: '用户名或密码错误' }, 'nobody'],
  ['a name that nobody has', byPassword('nobody', 'guess'), { message: '用户名或密码错误' }, 'nobody'],
  ['an initial password', byPassword('sunmiao', passwordOf('sunmiao')), { stauts: '3' }, 'nobody'],
  ['a locked account', byPassword('gaofeng', passwordOf('gaofeng')), { stauts: '5' }, 'nobody'],
  ['a stopped company', byPassword('xubo', passwordOf('xubo'), '1004'), { stauts: '5' }, 'nobody'],
  ["somebody else's company", byPassword('lilan', passwordOf('lilan'), '1002'), { stauts: '5' }, 'nobody'],
  [
    'a company for its own staff only',
    byPassword('fanzhou', passwordOf('fanzhou'), '1005'),
    { stauts: '5' },
    'nobody',
  ],
])('login with %s', async (_, request, answer, who) => {
  // A sandbox of its own for each row keeps the wrong guess of one row from affecting the next.
  const phone = (await startSandbox()).phone()
  const { userName, loginPssd: passWord } = request
  // The answer repeats name and password just as they were sent, encrypted or not. The row's own
  // fields are spread last, so they override the empty stauts.
  expect((await phone.post('/travel/login', request)).data).toMatchObject({
    stauts: '',
    userName,
    passWord,
    ...answer,
  })
  // A wrong password also answers with an empty stauts, so the session is what tells success from
  // failure.
  expect(await whoIsIn(phone)).toBe(who)
})

test('after a wrong password a picture must be read, and ten guesses end in a lock', async () => {
  const phone = (await startSandbox()).phone()
  const guess = async (password: string, code: string) =>
    (await phone.post('/travel/login', byPassword('lilan', password, '1001', code))).data.stauts
  // The first wrong password is answered like any other, but it changes what the next call needs:
  // the right password without a picture code now gets '6'.
  expect(await guess('guess', '')).toBe('')
  expect(await guess(passwordOf('lilan'), '')).toBe('6')
  // The code of this picture is thrown away on purpose. Sending '0000' then shows that a wrong
  // code gets '4', unlike a lacking one.
  await phone.readPicture()
  expect(await guess(passwordOf('lilan'), '0000')).toBe('4')
  // Every guess brings a freshly read picture code, so that it is refused for its password and not
  // for its code.
  for (let round = 0; round < 10; round++) await guess(`guess${round}`, await phone.readPicture())
  // Password and picture are both right here, so '5' can only come from the lock.
  expect(await guess(passwordOf('lilan'), await phone.readPicture())).toBe('5')
  expect(await whoIsIn(phone)).toBe('nobody')
})

/**
 * The same number stands as mobile phone and as user name. The code is empty when one is only
 * being asked for, and the company may be empty while none has been chosen.
 */
const bySms = (number: string, code: string, cid = '1001') => ({
  mobilePhone: credential(number),
  userName: credential(number),
  verifCode: credential(code),
  cid: credential(cid),
})

test('login by SMS takes the code once, and five wrong ones lock the number', async () => {
  const phone = (await startSandbox()).phone()
  const number = '13800002001'
  const check = async (code: string) =>
    (await phone.post('/travel/login/checkVerIfCode', bySms(number, code, ''))).data
  expect((await phone.post('/travel/login/sendValidateCode', bySms(number, ''))).data.code).toBe(1)
  const code = await phone.readSms()
  // The two checks run one after the other, the wrong code first. One mistake does not spoil the
  // right code, and checking it does not use it up, for the login below still accepts it.
  expect([await check('000000'), await check(code)]).toEqual(['0', '1'])
  expect((await phone.post('/travel/login/loginVerification', bySms(number, code))).data).toEqual({
    stauts: '',
    message: '',
  })
  expect(await whoIsIn(phone)).toBe('lilan 1001')
  // The same code a second time gets '4', because the login above has used it up.
  expect((await phone.post('/travel/login/loginVerification', bySms(number, code))).data.stauts).toBe('4')

  await phone.post('/travel/login/sendValidateCode', bySms(number, ''))
  // Five wrong codes go in before the right one is tried, so the '5' that follows is the lock
  // speaking and not a mismatch.
  for (let round = 0; round < 5; round++) await check('000000')
  expect(await check(await phone.readSms())).toBe('5')
})

test('where both factors are asked for, neither opens anything alone', async () => {
  const phone = (await startSandbox()).phone()
  // The setting must be in place before the first login, as it decides which routes are open.
  await phone.configure({ loginMode: 5 })
  const login = (path: string, code: string) =>
    phone.post(path, byPassword('lilan', passwordOf('lilan'), '1001', code))
  // Name and password are right, yet the ordinary route refuses them when they come without the
  // second factor.
  expect((await login('/travel/login', '')).data.stauts).toBe('5')
  await phone.post('/travel/login/sendValidateCode', { mobilePhone: credential('lilan') })
  const movetelValidateCode = await phone.readSms()
  // The SMS code stands both as the password and in clientInfo, so this request carries no real
  // password at all.
  const bySmsAlone = {
    userName: '13800002001',
    passWord: movetelValidateCode,
    clientInfo: { movetelValidateCode, movetelyzm: true },
  }
  expect((await phone.post('/travel/login/loginPassWordRtq', bySmsAlone)).data.code).toBe(500)
  // No further SMS is asked for in between, so the code has to outlast both the refusal above and
  // this wrong try.
  expect((await login('/travel/login/loginByDoubleFactor', '000000')).data.stauts).toBe('4')
  expect((await login('/travel/login/loginByDoubleFactor', await phone.readSms())).data.stauts).toBe('')
  expect(await whoIsIn(phone)).toBe('lilan 1001')
})

test('an initial password is changed with an SMS code; only who has typed it learns the number', async () => {
  const phone = (await startSandbox()).phone()
  const ask = { userName: 'sunmiao', cid: '1001' }
  // Before the initial password has been typed, the same question gets null and gives no number
  // away.
  expect((await phone.post('/travel/login/getUserLoginKeyAndCid', ask)).data).toBeNull()
  // This login opens no session, but it is what makes the next question answerable.
  await phone.post('/travel/login', byPassword('sunmiao', passwordOf('sunmiao')))
  const { mobilePhone, userAuthWay } = (await phone.post('/travel/login/getUserLoginKeyAndCid', ask)).data
  // This route takes the number as a bare Base64 string, not as an object with credentials.
  await phone.post('/travel/login/getVerificationCode', Buffer.from(mobilePhone).toString('base64'))

  // Both calls of this helper read the SMS without asking for a new one. A password refused by the
  // rules must therefore leave the code usable for the second try.
  const change = async (password: string) => {
    const request = {
      cid: '1001',
      userAuthWay,
      verifCode: await phone.readSms(),
      mobilePhone: credential(mobilePhone),
      oldPssd: credential(passwordOf('sunmiao')),
      loginPssd: credential(password),
    }
    return (await phone.post('/travel/login/modifyUserPassword', request)).data.result
  }
  expect(await change('short')).toBe('不符合密码规则!')
  expect(await change('Fresh#Start2026')).toBe('修改密码成功')
  expect((await phone.post('/travel/login', byPassword('sunmiao', 'Fresh#Start2026'))).data.stauts).toBe('')
})

test('a person of several companies changes between them, and a refusal leaves the session whole', async () => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('chenyu', '1002')
  const companies = (await phone.post('/travel/login/getCompanyList', { userName: encrypted('chenyu') })).data
  // The list names a stopped company too and marks it with 1. One name stands twice, so a name
  // alone does not identify an entry.
  expect(companies.map(({ cname, isStoped }: Record<string, unknown>) => [cname, isStoped])).toEqual([
    ['远桥贸易有限公司', 0],
    ['远桥贸易有限公司', 0],
    ['晨岭科技有限公司', 0],
    ['旧港物流有限公司', 1],
  ])
  // This only asks whether the change is allowed; the change itself is the separate login further
  // down.
  const ask = async (password: string, cid: string) =>
    (await phone.post('/travel/login/isCanChangeCompany', byPassword('chenyu', password, cid))).data.stauts
  // A wrong password gets '3', and the right one for a company that is closed to logins gets '5'.
  expect([await ask('guess', '1001'), await ask(passwordOf('chenyu'), '1004')]).toEqual(['3', '5'])
  // Both refusals must leave the person where they were, in company 1002.
  expect(await whoIsIn(phone)).toBe('chenyu 1002')
  expect(await ask(passwordOf('chenyu'), '1001')).toBe('0')
  await phone.logIn('chenyu', '1001')
  expect(await whoIsIn(phone)).toBe('chenyu 1001')
  await phone.get('/travel/base/logout')
  expect(await whoIsIn(phone)).toBe('nobody')
})

test('a login counts once, in one browser, until the password is reset', async () => {
  const { phone } = await startSandbox()
  const [own, other] = [phone(), phone()]
  await own.logIn('lilan')
  await own.logIn('lilan')
  // The session value is kept so that it can be presented again after its owner has logged in
  // anew.
  const session = own.cookies.get('travel_session')!
  // What is repeated from the other phone is turned away with status 605 and opens no session
  // there.
  expect([(await other.replay(own)).status, await whoIsIn(other)]).toEqual([605, 'nobody'])

  // Another login in the same browser takes the place of the first.
  await own.logIn('chenyu')
  expect(await whoIsIn(own)).toBe('chenyu 1001')
  other.cookies.set('travel_session', session)
  // The old value is worthless even in another browser. The session itself has ended, and not
  // merely its cookie been overwritten.
  expect(await whoIsIn(other)).toBe('nobody')

  // The same person is now in on two phones at once, which is needed to show that the reset below
  // ends both sessions.
  await other.logIn('chenyu')
  await other.post('/travel/login/sendValidateCode', { mobilePhone: credential('chenyu') })
  await other.post('/member/nkvx/mapp/rtq/api/user/v1/updatePwdByPhoneValidateCode', {
    mobilePhone: credential('13800002004'),
    verifCode: credential(await other.readSms()),
    loginPssd: credential('Fresh#Start2026'),
  })
  // The phone that made the reset is logged out as well.
  expect([await whoIsIn(own), await whoIsIn(other)]).toEqual(['nobody', 'nobody'])
})

test('the user centre opens a unit for whoever has passed its first step', async () => {
  const phone = (await startSandbox()).phone()
  const open = () =>
    phone.post(
      '/member/nkvx/mapp/rtq/nkvx/login/reloginSessionForNew?loginUnitCode=1001&loginUnitName=x&orgType=0',
    )
  const login = (passWord: string) =>
    phone.post('/travel/login/loginPassWordRtq', {
      userName: 'lilan',
      passWord,
      clientInfo: {},
      verifyCode: '',
    })
  // Without the token of the first step no unit opens.
  expect((await open()).data.code).toBe(500)
  const { newToken } = (await login(passwordOf('lilan'))).data.data
  // The token comes in the body of the answer, so the test has to put it into the cookie itself.
  phone.cookies.set('kvxDataContext.tokenId', newToken)
  expect((await open()).data.data.LoginContext).toMatchObject({ userId: '2001', loginOrgId: '1001' })
  // Opening the unit also logs the person in to the travel side, with the unit as company.
  expect(await whoIsIn(phone)).toBe('lilan 1001')
  expect((await login('guess')).data.message).toBe('用户名或密码错误')
})

/** What the page of each host makes of its link: the token and the name for the cookies. */
const hosts = {
  // When the code is refused, loginKey is undefined and the token still reads '1001#undefined'.
  // Callers must therefore look at loginKey and not at the token alone.
  encrptCode: async (phone: Phone, code: string) => {
    const loginKey = (await phone.post('/travel/login/loginByOssaryToken', { code })).data.data
    return { token: `1001#${loginKey}`, loginKey, authWay: 'jc' }
  },
  // A refused token gives no list. The empty array then leaves both token and loginKey undefined
  // instead of throwing.
  token: async (phone: Phone, authToken: string) => {
    const [company] = (await phone.post('/travel/login/getCompanyListByToken', { authToken })).data.data ?? []
    return { token: company?.accessToken, loginKey: company?.linkPhone, authWay: 'LOCAL' }
  },
  // The id from the link goes into the token itself, and the answer supplies only the name.
  thirdUserId: async (phone: Phone, thirdUserId: string) => {
    const loginKey = (await phone.post('/travel/login/getUserNameByInegrateInfo', { thirdUserId })).data
    return { token: `1001#${thirdUserId}`, loginKey, authWay: 'jc' }
  },
}

test.each(Object.entries(hosts))(
  'a host app lets its people in by %s, and nobody by a forged, a copied or an old one',
  async (name, read) => {
    // The test's name for each host is also the name of the parameter in its link, which is how
    // the code is found on the page.
    const { phone } = await startSandbox()
    const enter = async (code: string) => {
      const visitor = phone()
      const found = await read(visitor, code)
      // If the code brought nothing, a made-up claim is sent in its place. So 'nobody' means that
      // the server refused it, not that the visitor gave up.
      const claim = {
        token: '1001#lilan',
        loginKey: 'lilan',
        ...(found.token && found.loginKey ? found : { authWay: 'jc' }),
      }
      await visitor.post('/travel/login/wirteCookies', { ...claim, cid: '1001' })
      return whoIsIn(visitor)
    }
    const page = String((await phone().get('/sandbox/hosts')).data)
    const codeOf = (person: string) => new RegExp(`[?&]${name}=([^"]+)">${person}`).exec(page)![1]!
    // The same code is used twice, each time by a new visitor, and then a bare user id stands in
    // for a code.
    const seen = [await enter(codeOf('李岚')), await enter(codeOf('李岚')), await enter('2001')]
    // Only Date is replaced, so that timers and requests go on working. The page was fetched
    // before, which makes its codes 31 minutes old.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 31 * 60_000 })
    // This code belongs to somebody else and has not been used yet, so only its age can be the
    // reason for refusing it.
    seen.push(await enter(codeOf('王建业')))
    vi.useRealTimers()
    expect(seen).toEqual(['lilan 1001', 'nobody', 'nobody', 'nobody'])
  },
)

test.each([
  ['李岚', 'lilan 1001'],
  ['许波', 'nobody'],
])('a sign-in site brings back %s: %s is in', async (name, who) => {
  // Both people get a code from the site. The second belongs to a stopped company, so a valid code
  // does not suffice to get in.
  const phone = (await startSandbox()).phone()
  const page = String((await phone.get('/sandbox/sign-in?back=code')).data)
  const code = new RegExp(`code=([^"]+)">${name}`).exec(page)![1]!
  await phone.post('/travel/login/moraHubSingLogin', { code })
  expect(await whoIsIn(phone)).toBe(who)
})
