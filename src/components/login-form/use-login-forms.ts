import { computed, ref, watch } from 'vue'
import { sysConfigTravel } from '@env/index'
import { initServiceConfig } from '@/utils/login/service-config'
import { on } from '@/platform/events'
import { readStorage, writeStorage } from '@/platform/storage'

export type LoginForm = 'password' | 'verification'

/** Which form a login page shows, as the platform wants it and the person then chooses. */
export function useLoginForms() {
  /** The platform tells its mode a moment later; mostly it is the one of the last time. */
  const loginMode = ref(sysConfigTravel.loginMode || readStorage<number>('loginMode') || 0)
  const forms = computed(() => formsOf(loginMode.value))
  const shown = ref(forms.value[0]!)
  const other = computed(() => forms.value.find((form) => form !== shown.value))
  /** What was typed stays when the form changes. */
  const account = ref('')

  on('loginModeUpdated', () => {
    if (loginMode.value === sysConfigTravel.loginMode) return
    loginMode.value = sysConfigTravel.loginMode
    writeStorage('loginMode', loginMode.value)
    const isInUse = !!account.value && forms.value.includes(shown.value)
    if (!isInUse) shown.value = forms.value[0]!
  })
  // Where the answer got lost it is asked for again while the person types, as the other form may be the right one.
  watch(account, () => void initServiceConfig(), { immediate: true })

  return {
    shown,
    /** Where the platform leaves people the choice. */
    other,
    account,
    /** The password form asks for an SMS code too. */
    isShowPhoneCode: computed(() => loginMode.value === 5),
    showOther: () => void (shown.value = other.value ?? shown.value),
  }
}

/**
 * The forms that the platform's login mode offers, the first of them shown first. While the mode is on its way people
 * may begin to type: most platforms ask for account and password.
 */
function formsOf(loginMode: number): LoginForm[] {
  const modes: Record<number, LoginForm[]> = {
    0: ['password'],
    1: ['password'],
    2: ['verification'],
    3: ['password', 'verification'],
    // Here the password form asks for an SMS code too.
    5: ['password'],
  }
  return modes[loginMode] ?? ['verification', 'password']
}
