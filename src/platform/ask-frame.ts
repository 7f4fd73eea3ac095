/** A frame without an origin can't reach the app's storage, whatever the scripts in it would like to do. */
export const OPAQUE = 'allow-scripts'

const PATIENCE = 15_000

/**
 * Asks a local page one question, unseen. It loads scripts of others, which must not run beside the app's own. The page
 * tells when it is ready, then gets the question, and goes with its answer.
 */
export function askFrame<Answer extends object>(src: string, question: object): Promise<Answer> {
  const frame = document.createElement('iframe')
  Object.assign(frame, { src, hidden: true, referrerPolicy: 'no-referrer' })
  frame.setAttribute('sandbox', OPAQUE)
  return new Promise<Answer>((resolve, reject) => {
    const timer = setTimeout(() => end(() => reject(new Error('timeout'))), PATIENCE)
    function end(settle: () => void) {
      clearTimeout(timer)
      removeEventListener('message', receive)
      frame.remove()
      settle()
    }
    function receive({ source, data }: MessageEvent) {
      if (source !== frame.contentWindow) return
      if (data?.action === 'ready') frame.contentWindow!.postMessage(question, '*')
      if (data?.action === 'answer') end(() => resolve(data))
    }
    addEventListener('message', receive)
    document.body.append(frame)
  })
}
