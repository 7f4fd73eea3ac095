/*
 * Passes each PostCSS declaration value that contains `rpx` through `toRem`.
 */
import { toRem } from '../src/utils/rpx.ts'

export const rpxPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx')) declaration.value = toRem(declaration.value)
  },
}
