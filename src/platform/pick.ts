import { pageNav, type Address, type NavigateOptions, type Params } from './navigation'

/**
 * Opens a page on which something is chosen. Its answer reaches only whoever asked; undefined when the page was left
 * without a choice, or could not open.
 */
export function pick<A>(
  url: Address,
  params: Params = {},
  ask?: NavigateOptions['ask'],
): Promise<A | undefined> {
  return new Promise((resolve, reject) => {
    let answer: A | undefined
    let isOpen = false
    const opening = pageNav.navigateTo({
      url,
      needsOpener: true,
      ask,
      params: { ...params, answer: (given: A) => (answer = given) },
      success: () => (isOpen = true),
      closed: () => resolve(answer),
    })
    opening.then(() => isOpen || resolve(undefined), reject)
  })
}

type Answer = (choice: unknown) => void
const given = new WeakSet<Answer>()

/** On the page that was opened to choose: hands the choice over, and closes the page. Its first answer counts. */
export async function answerPick(choice: unknown): Promise<void> {
  const answer = pageNav.getParams<Answer>('answer')
  if (answer) {
    // A second tap would close the page below.
    if (given.has(answer)) return
    given.add(answer)
    answer(choice)
  }
  await pageNav.navigateBack({ animationDuration: 200 })
}
