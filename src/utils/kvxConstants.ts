/*
 * Gathers constants into one object passed through deepFreeze. Record states are bit fields, with
 * predicates that close over their flags instead of using `this`, so they can be taken out of the
 * object and called alone. Style names and function key codes are derived first and then merged
 * into the literal; one entry is read from the build environment.
 */
import { deepFreeze } from '@/locales/deep-freeze'

/** Constants of the platform's front-end components: states of a record, key codes, units, numerals. */

const flags = {
  DEFAULT: 1,
  DELETE: 2,
  NEW: 4,
  MODIFY: 8,
  SELECTED: 16,
  ACTIVE: 32,
  CHILD_MODIFY: 64,
  EMPTY: 128,
} as const

/**
 * Every bit of the flag must be set: has(12)(4) is false, because 4 & 12 is 4. A flag may enter a
 * sum only once, as NEW + NEW would be 8, which reads as MODIFY.
 */
const has = (flag: number) => (state: number) => (state & flag) === flag

/** A record's state is the sum of its flags. */
const ModelState = {
  ...flags,
  isDefault: has(flags.DEFAULT),
  isNew: has(flags.NEW),
  isModify: has(flags.MODIFY),
  isDelete: has(flags.DELETE),
  isSelected: has(flags.SELECTED),
  isChildModify: has(flags.CHILD_MODIFY),
  // Any one of the three bits is enough: the mask is 14, so 20 & 14 = 4 is a change and 17 & 14 =
  // 0 is not. CHILD_MODIFY doesn't count.
  isChange: (state: number): boolean => (state & (flags.NEW | flags.MODIFY | flags.DELETE)) !== 0,
  // Takes a single flag or a sum of them, which also serves ACTIVE and EMPTY, as these have no
  // predicate of their own.
  isTrue: (state: number, wanted: number): boolean => has(wanted)(state),
}

const sides = (kind: string, first: string, second: string) => [`${kind}-${first}`, `${kind}-${second}`]
/**
 * Lists what surrounds a box's content along one axis: two border widths, two paddings, two
 * margins, in that order. With left and right it starts at border-left-width.
 */
const frame = (first: string, second: string): string[] => [
  ...sides('border', first, second).map((side) => `${side}-width`),
  ...sides('padding', first, second),
  ...sides('margin', first, second),
]
/**
 * Turns border-left-width into borderLeftWidth, the spelling used for properties of a style
 * object.
 */
const camelCase = (name: string): string => name.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase())

const ELEM_WIDTH_STYLE = frame('left', 'right')
const ELEM_HEIGHT_STYLE = frame('top', 'bottom')

/**
 * Index 0 gives F1 = 112 and index 11 gives F12 = 123. Object.fromEntries loses the key names, so
 * the cast restores them unchecked: length and type have to change together.
 */
const functionKeys = Object.fromEntries(
  Array.from({ length: 12 }, (_, index) => [`F${index + 1}`, 112 + index]),
) as Record<`F${1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12}`, number>

/**
 * Spreading a string yields one entry per character, so units of two characters are appended
 * separately. In both numeral lists the index of the first ten entries is the digit itself.
 */
export const kvxConstants = deepFreeze({
  ModelState,
  KvxClass: { COMBOBOX: 'kvx.component.comboBox', NUMBERBOX: 'kvx.component.numberBox' },

  THOURSAND: 1000,
  ALL: 'all',
  CURRENT: 'current',
  INPUT_KEYWORD: '输入关键字',
  DEFAULT_USERCODE: '-0000',
  DEFAULT_LOGINORGID: '-9999',
  GO_TO: '定位',
  /** Context name of the platform's former web application, which differs from installation to installation. */
  OLD_PLATFORM_URL: import.meta.env.VITE_OLD_PLATFORM_URL ?? '',
  COMMONSCENEBH: '10001',
  CTRL_UNUSABLE_EXTENDID: 'authority.subfunc',
  CTRL_PRINCIPAL_TYPE: 'all',
  PRIMARY_KEY: '__Gid',
  CHI_ALL: '全部',
  TEN_MILLION: 10_000_000,
  PROCESSOR_FORMAT: 'kvx-component-processor-format-',
  ScrollBarSize: 17,
  OLD_VALUE: '_oldValue',

  ELEM_WIDTH_STYLE,
  ELEM_HEIGHT_STYLE,
  IE_ELEM_WIDTH_STYLE: ELEM_WIDTH_STYLE.map(camelCase),
  IE_ELEM_HEIGHT_STYLE: ELEM_HEIGHT_STYLE.map(camelCase),
  LETTER: [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'],
  TABLE_CELL_STYLE: ['td.tfg-grid-select-border-all'],
  CellOfBlurKVXType: ['kvx.ui.datafield.NumberBox', 'kvx.ui.datafield.ValidateBox'],
  CHINESE_L_NUMBER: [...'〇一二三四五六七八九十百千万亿', '万亿', '亿亿'],
  CHINESE_U_NUMBER: [...'零壹贰叁肆伍陆柒捌玖拾佰仟萬億', '萬億', '億億'],
  CHINESE_CURRENCY: [...'圆元角分厘'],
  CHINESE_DATETIME: [...'年月日时分秒'],

  Portal: { SETTING_VIEW_NAME: 'portal_setting_view_name', CACHE_VIEW: 'portal_cache_view' },
  RowHeight: {
    ROWHEIGHT_MAX: 161,
    ROWHEIGHT_MIN: 23,
    ROWHEIGHT_TOPBOTTON_MIN: 26,
    ROWHEIGHT_MARK: 10,
    ROWHEIGHT_PADDING: 5,
  },
  Print: { SETPRINT: 2, PRINT: 1 },
  PrintOrPreview: { PRINT: 1, PREVIEW: 2 },
  NumUnit: {
    PERTHOURSAND: 0.001,
    PERCENT: 0.01,
    TEN: 10,
    HUNDRED: 100,
    THOURSAND: 1000,
    TEN_THOURSAND: 10_000,
    HUNDRED_THOURSAND: 100_000,
    MILLION: 1_000_000,
    TEN_MILLION: 10_000_000,
    HUNDRED_MILLION: 100_000_000,
    BILLION: 1_000_000_000,
  },
  /** Here a billion is a hundred million. */
  AMOUNT: {
    hundred: 100,
    thousand: 1000,
    wanyuan: 10_000,
    shiwanyuan: 100_000,
    million: 1_000_000,
    qianwanyuan: 10_000_000,
    billion: 100_000_000,
  },
  Punctuation: { DEFAULT: { COMMA: '，', SEMICOLON: '；', EXCALMATORY: '！' } },
  ExportStyle: {
    STYLE_DEFAULT: 'd',
    STYLE_HEAD: 'h',
    STYLE_TITLE: 't',
    STYLE_BOLD_CENTER: 'b|c',
    STYLE_BOLD_LEFT: 'b|l',
    STYLE_BOLD_RIGHT: 'b|r',
    STYLE_BOLD: 'b',
    STYLE_LEFT: 'l',
    STYLE_RIGHT: 'r',
    STYLE_CENTER: 'c',
  },
  KeyCode: {
    ENTER: 13,
    TAB: 9,
    BACKSPACE: 8,
    UP: 38,
    DOWN: 40,
    ESC: 27,
    Left: 37,
    Right: 39,
    DEL: 46,
    LEFT: 37,
    RIGHT: 39,
    PAGEUP: 33,
    PAGEDOWN: 34,
    ...functionKeys,
    C: 67,
    D: 68,
    N: 78,
    F: 70,
    O: 79,
    P: 80,
    LArrow: 188,
    RArrow: 190,
  },
  QuickKey: { HELP: 81 },
})
