/**
 * 1rpx is 1/750 of the phone's width. The root's font size is 100 of them, so a size in rpx is one in rem, and the
 * page follows the width without a script.
 */
const toRem = (text: string): string =>
  text.replace(
    /(?<![\w-])(-?\d*\.?\d+)rpx\b/g,
    (_, value: string) => `${Number((Number(value) / 100).toFixed(4))}rem`,
  )

export const rpxPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx')) declaration.value = toRem(declaration.value)
  },
}
