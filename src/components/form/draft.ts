import { reactive, toRaw } from 'vue'
import { looseEqual } from '@/utils/commonUtil'

/** A form's value as it stands, whatever is done to the form afterwards. */
export const copied = <T>(value: T): T => (value === undefined ? value : JSON.parse(JSON.stringify(value)))

export type Draft<Form extends object> = ReturnType<typeof useDraft<Form>>

/**
 * What a person works on while the platform still answers. A late answer fills only what nobody has touched, and what
 * it fills is no change of the person's.
 */
export function useDraft<Form extends object>(values: Form) {
  const form = reactive(values) as Form
  const settled = copied(values)
  const keys = () => Object.keys({ ...settled, ...toRaw(form) }) as (keyof Form)[]
  const isTouched = (key: keyof Form) => !looseEqual(copied(form[key]), settled[key])
  return {
    form,
    fill(answer: Partial<Form>): void {
      for (const key of Object.keys(answer) as (keyof Form)[]) {
        const value = answer[key] as Form[typeof key]
        if (!isTouched(key)) form[key] = value
        settled[key] = copied(value)
      }
    },
    /** What follows from other values is written in any case, and is no change by itself. */
    derive(values: Partial<Form>): void {
      for (const key of Object.keys(values) as (keyof Form)[]) {
        const wasTouched = isTouched(key)
        form[key] = values[key] as Form[typeof key]
        if (!wasTouched) settled[key] = copied(form[key])
      }
    },
    isChanged: (key?: keyof Form): boolean => (key ? isTouched(key) : keys().some(isTouched)),
  }
}
