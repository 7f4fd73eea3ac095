/**
 * 1rpx is 1/750 of the phone's width. The root's font size is 100 of them, so a size in rpx is one in rem, and the
 * page follows the width without a script. The build turns what stands in styles; what a component gets as a property
 * ("width: 200rpx") it turns itself before using it.
 */
export const toRem = (text: string): string =>
  text.replace(
    /(?<![\w-])(-?\d*\.?\d+)rpx\b/g,
    (_, value: string) => `${Number((Number(value) / 100).toFixed(4))}rem`,
  )
