let placed: Promise<void> | undefined

/**
 * Puts a file's drawings into the document, where `<use href="#drawing-NAME">` finds them. Used from the file itself,
 * a browser may fetch and read all of them anew for every page.
 */
export function placeDrawings(url: string): void {
  placed ??= place(url).catch(() => {
    // The next one to be shown asks again.
    placed = undefined
  })
}

async function place(url: string): Promise<void> {
  const answer = await fetch(url)
  if (!answer.ok) throw new Error(`${answer.status}: ${url}`)
  const holder = document.createElement('div')
  holder.style.display = 'none'
  holder.innerHTML = (await answer.text()).replaceAll(' id="', ' id="drawing-')
  document.body.append(holder)
}
