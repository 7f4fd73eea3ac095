/*
 * Takes a registration through its steps against the sandbox, from picture code and SMS to the
 * finished state, with refusals provoked on the way. The steps share one model and change it in
 * place, so their order matters: codes first, then records and units, then choices, then
 * submission. A table of identity numbers tests readSex by itself.
 */
import { expect, test, vi } from 'vitest'
import type { SmsButton } from '@/components/form/use-sms-button'
import { modal } from '@/utils/ModalsManager'
import { useSandbox } from '../../../tests/app-at-sandbox'
import { nextStep, readSex, refVfcode, sendSMSCode, submit } from './business'
import { chooseUnit, loadOptions, offered } from './choices'
import { getData, step, type Model } from './data'

const { readSms } = useSandbox()
/**
 * Runs the request at once and drops its answer.
 */
const button = { send: async (request) => void (await request()) } as SmsButton
const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })

/** An employee of two companies, who has read picture and SMS. */
async function verified(): Promise<Model> {
  const model = getData()
  refVfcode(model)
  // The address arrives through a callback, which may come after refVfcode has returned.
  await vi.waitUntil(() => model.verCodeSrc)
  await fetch(model.verCodeSrc)
  const picture = await (await fetch(new URL('/sandbox/picture', model.verCodeSrc))).json()
  Object.assign(model, {
    mobilePhone: '13800003002',
    email: 'luoxing',
    verCode: picture.code,
  })
  await sendSMSCode(model, button)
  model.code = (await readSms())!
  await nextStep(model)
  return model
}

test('an employee registers with the records of the chosen company', async () => {
  const model = await verified()
  expect(model.active).toBe(step.confirm)
  expect(model.formData).toMatchObject({ userName: '罗星', dxid: 'DX3002', userCode: 'U3002' })

  const choose = async () => {
    for (const type of offered) {
      await loadOptions(model, type)
      model.choices[type] = model.options[type][0]
    }
  }
  await choose()
  // A copy, because chooseUnit empties the choices in the model itself.
  const former = { ...model.choices }
  chooseUnit(model, model.options.unitName[1])
  expect(model.formData).toMatchObject({ dxid: 'DX3902', userCode: 'U3902' })

  const nextRefusal = async () => {
    const toMend = await submit(model)
    // Emptying the recorded calls leaves each answer with its own texts only, followed by the
    // field to mend.
    return [...told.mock.calls.splice(0).map(([, text]) => text), toMend]
  }
  expect(await nextRefusal()).toEqual(['请选择性别', 'sex'])
  model.formData.idNumber = '110101199003072009'
  readSex(model)
  expect(model.choices.sex).toEqual({ name: '女', value: 0 })
  expect(await nextRefusal()).toEqual(['请选择部门名称', 'compName'])
  // Choices of the first company under the second: nothing is missing, so only the comparison with
  // freshly loaded lists can refuse them.
  Object.assign(model.choices, { ...former, unitName: model.choices.unitName, sex: model.choices.sex })
  expect(await nextRefusal()).toEqual(['部门名称填写有误，请更改。', undefined])

  await choose()
  expect(await nextRefusal()).toEqual([undefined])
  expect(model.active).toBe(step.done)
})

// The 17th digit decides: 0 in the first number, 9 in the second.
test.each([
  ['110101199003072009', '女'],
  ['110101199003071794', '男'],
  ['11010119900307200', undefined],
  ['H12345678', '女'],
])('with the number %s, whoever had chosen 女 is %s', (idNumber, sex) => {
  const model = getData()
  model.choices.sex = model.options.sex[0]
  model.formData.idNumber = idNumber
  readSex(model)
  expect(model.choices.sex?.name).toBe(sex)
})
