// oxlint-disable-next-line vue/prefer-import-from-vue -- `vue` does not hand this one on.
import { trigger } from '@vue/reactivity'
import { toRaw, TriggerOpTypes } from 'vue'

/**
 * Has the view look anew at a record or a list that was changed without its proxy. Through the proxy, which looks for
 * viewers at every single value, a thousand rows take most of a frame.
 */
export const tellView = (changed: object): void => trigger(toRaw(changed), TriggerOpTypes.CLEAR)
