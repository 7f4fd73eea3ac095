import { onScopeDispose, ref, type Ref } from 'vue'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { modal, withLoading } from '@/utils/ModalsManager'
import { tellFailure } from '@/utils/tell-failure'

export interface SmsButton {
  title: Ref<string>
  isDisabled: Ref<boolean>
  /** Sends a code; the button rests until another may be asked for. */
  send(request: () => Promise<unknown>): Promise<void>
}

interface SmsButtonOptions {
  /** What the button says at first, and while it sends. */
  firstText?: string
  sendingText?: string
  seconds?: number
  unit?: string
  resendText?: string
  /** The code with which the platform says that it has sent one. */
  success?: number
}

export function useSmsButton({
  firstText = getLan('login.smsTitle'),
  sendingText = getLan('sending'),
  seconds = 60,
  unit = getLan('login.second'),
  resendText = getLan('login.resetSMS'),
  success = 1,
}: SmsButtonOptions = {}): SmsButton {
  const title = ref(firstText)
  const isDisabled = ref(false)
  let ticking: ReturnType<typeof setInterval> | undefined
  let hasLeft = false
  onScopeDispose(() => {
    hasLeft = true
    clearInterval(ticking)
  })

  function release() {
    clearInterval(ticking)
    isDisabled.value = false
    title.value = resendText
  }

  function countDown() {
    if (hasLeft) return
    // The phone stops timers in the background, so the time left is read from the clock.
    const end = timestamp() + seconds * 1000
    const tick = () => {
      const left = Math.ceil((end - timestamp()) / 1000)
      if (left > 0) title.value = `${left}${unit}`
      else release()
    }
    clearInterval(ticking)
    ticking = setInterval(tick, 1000)
    tick()
  }

  return {
    title,
    isDisabled,
    async send(request) {
      if (isDisabled.value) return
      isDisabled.value = true
      try {
        const answer = (await withLoading(request, sendingText)) as { message?: string; msg?: string } | null
        if (codeIs(answer, success)) return countDown()
        release()
        modal.showToast(answer?.message || answer?.msg || getLan('networkError.networkErrorMsg'))
      } catch (reason) {
        release()
        tellFailure(reason)
      }
    },
  }
}
