/**
 * Each map vendor's browser interface is a script that knows this app by its keys. Unset, the sandbox's own answer. The
 * keys are no secrets: whoever opens a map can read them.
 */
const given = import.meta.env

export const maps = {
  gaode: {
    script: given.VITE_GAODE_SCRIPT ?? '/sandbox/maps/gaode.js',
    /** Where am I, and what lies there. */
    key: given.VITE_GAODE_KEY ?? 'sandbox',
    /** The page on which an address is chosen has a key of its own, with a code. */
    pickerKey: given.VITE_GAODE_PICKER_KEY ?? 'sandbox',
    pickerCode: given.VITE_GAODE_PICKER_CODE ?? 'sandbox',
    /** Where its pages for other apps lie: the way to a place. */
    pages: given.VITE_GAODE_PAGES ?? '/sandbox/maps',
  },
  baidu: {
    script: given.VITE_BAIDU_SCRIPT ?? '/sandbox/maps/baidu.js',
    key: given.VITE_BAIDU_KEY ?? 'sandbox',
    /** The web service, which answers by itself. */
    service: given.VITE_BAIDU_SERVICE ?? '/sandbox/maps',
    serviceKey: given.VITE_BAIDU_SERVICE_KEY ?? 'sandbox',
  },
}
