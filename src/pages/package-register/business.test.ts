import { expect, test, vi } from 'vitest'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { dialogState } from '@/platform/dialogs'
import { useSandbox } from '../../../tests/app-at-sandbox'
import { nextStep, readSex, refVfcode, sendSMSCode, submit } from './business'
import { chooseUnit, loadOptions, offered } from './choices'
import { getData, step, type Model } from './data'

useSandbox()
const button = { send: async (request) => void (await request()) } as SmsButton
const alerts = () => dialogState.modals.splice(0).map(({ options }) => options.content)

/** An employee of two companies, who has read picture and SMS. */
async function verified(): Promise<Model> {
  const model = getData()
  const read = async (what: string) => (await fetch(new URL(`/sandbox/${what}`, model.verCodeSrc), {})).json()
  refVfcode(model)
  await vi.waitUntil(() => model.verCodeSrc)
  await fetch(model.verCodeSrc, {})
  Object.assign(model, {
    mobilePhone: '13800003002',
    email: 'luoxing',
    verCode: (await read('picture')).code,
  })
  await sendSMSCode(model, button)
  model.code = (await read('sms'))[0].code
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
  const former = { ...model.choices }
  chooseUnit(model, model.options.unitName[1])
  expect(model.formData).toMatchObject({ dxid: 'DX3902', userCode: 'U3902' })

  const nextRefusal = async () => {
    await submit(model)
    return alerts()
  }
  expect(await nextRefusal()).toEqual(['请选择性别'])
  model.formData.idNumber = '110101199003072009'
  readSex(model)
  expect(model.choices.sex).toEqual({ name: '女', value: 0 })
  expect(await nextRefusal()).toEqual(['请选择部门名称'])
  Object.assign(model.choices, { ...former, unitName: model.choices.unitName, sex: model.choices.sex })
  expect(await nextRefusal()).toEqual(['部门名称填写有误，请更改。'])

  await choose()
  expect(await nextRefusal()).toEqual([])
  expect(model.active).toBe(step.done)
})

test.each([
  ['110101199003072009', '女'],
  ['110101199003071794', '男'],
  ['11010119900307200', undefined],
])('the identity number %s belongs to %s', (idNumber, sex) => {
  const model = getData()
  model.choices.sex = model.options.sex[0]
  model.formData.idNumber = idNumber
  readSex(model)
  expect(model.choices.sex?.name).toBe(sex)
})
