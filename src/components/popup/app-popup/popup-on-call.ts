import { defineAsyncComponent, type Component } from 'vue'
import { tellFailure } from '@/utils/tell-failure'

/** A popup that arrives when it is called for. On a lost line the person learns of it, and may call again. */
export const popupOnCall = (load: () => Promise<Component>, close: () => void): Component =>
  defineAsyncComponent({
    loader: load,
    onError(_reason, _retry, fail) {
      close()
      tellFailure(undefined)
      fail()
    },
  })
