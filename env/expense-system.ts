/** Steps of the expense system's workflow, by the ids that each installation gives them. */
const given = import.meta.env

export const expenseActivities = {
  waiting: given.VITE_EXPENSE_WAITING_ACTIVITY ?? '',
  decided: given.VITE_EXPENSE_DECIDED_ACTIVITY ?? '',
}
