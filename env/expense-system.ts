const given = import.meta.env

/** The firm's expense system, which has pages of its own for phones. */
export const expenseSystem = {
  /** Without it the app says that none is connected. */
  page: given.VITE_EXPENSE_PAGE ?? '',
  /** Steps of its workflow, by the ids that each installation gives them. */
  waitingActivity: given.VITE_EXPENSE_WAITING_ACTIVITY ?? '',
  decidedActivity: given.VITE_EXPENSE_DECIDED_ACTIVITY ?? '',
}
