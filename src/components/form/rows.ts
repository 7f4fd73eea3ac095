/** A value, or what tells it from the form as it stands. */
type Of<Form, Value> = Value | ((form: Form) => Value)

/**
 * A form is a table of rows. The same table checks what is missing, and tells a page of details what there is to read.
 */
export interface FormRow<Form> {
  /** Where a complaint about the row leads. */
  name: string
  label: Of<Form, string>
  /** What the row says; empty while there is nothing. */
  text: (form: Form) => string
  /** Stands smaller behind the value. */
  detail?: (form: Form) => string
  isShown?: (form: Form) => boolean
  isRequired?: Of<Form, boolean>
  /** What a person is told who leaves it out. */
  missing?: Of<Form, string>
  placeholder?: Of<Form, string>
  /** There is nothing to change about it. */
  isFixed?: Of<Form, boolean>
  /** Takes what is typed. */
  write?: (form: Form, text: string) => void
  /** `lines` grow with what is typed. */
  keyboard?: 'lines' | 'decimal' | 'tel'
  maxlength?: number
  /** Of `lines`: says how long they are from the start, and not only near their limit. */
  isCounted?: boolean
  /** Opens what the value is chosen from. The page does it for rows that have neither this nor `write`. */
  choose?: (form: Form) => unknown
}

export const valueOf = <Form, Value extends string | boolean>(
  given: Of<Form, Value> | undefined,
  form: Form,
): Value | undefined => (typeof given === 'function' ? given(form) : given)

export const shownRows = <Form>(rows: readonly FormRow<Form>[], form: Form): FormRow<Form>[] =>
  rows.filter(({ isShown }) => isShown?.(form) ?? true)

/** The first row that must be filled in and isn't. */
export function findMissing<Form>(rows: readonly FormRow<Form>[], form: Form) {
  const row = shownRows(rows, form).find(
    ({ isRequired, isFixed, text }) =>
      valueOf(isRequired, form) && !valueOf(isFixed, form) && !text(form).trim(),
  )
  return row && { text: valueOf(row.missing, form) ?? '', field: row.name }
}
