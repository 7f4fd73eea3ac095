import { computed, ref } from 'vue'
import { sysConfigTravel } from '@env/index'
import { initServiceConfig } from '@/mixins/service-config'
import { on } from '@/platform/events'
import { readStorage, writeStorage } from '@/platform/storage'
import { formsOf } from './login-modes'

/** Which form a login page shows, as the platform wants it and the person then chooses. */
export function useLoginForms() {
  /** The platform tells its mode a moment later; mostly it is the one of the last time. */
  const loginMode = ref(sysConfigTravel.loginMode || readStorage<number>('loginMode') || 0)
  const forms = computed(() => formsOf(loginMode.value))
  const shown = ref(forms.value[0]!)
  /** What was typed stays when the form changes. */
  const account = ref('')

  on('loginModeUpdated', () => {
    if (loginMode.value === sysConfigTravel.loginMode) return
    loginMode.value = sysConfigTravel.loginMode
    writeStorage('loginMode', loginMode.value)
    const isInUse = !!account.value && forms.value.includes(shown.value)
    if (!isInUse) shown.value = forms.value[0]!
  })
  void initServiceConfig()

  return {
    forms,
    shown,
    account,
    /** The password form asks for an SMS code too. */
    isShowPhoneCode: computed(() => loginMode.value === 5),
    showOther: () => void (shown.value = forms.value.find((form) => form !== shown.value) ?? shown.value),
  }
}
