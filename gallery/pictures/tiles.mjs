/** Pictures that are only an icon on a coloured tile: the menus of the home page, and the kinds of cost. */
const tints = {
  blue: ['#1566dc', '#e6f0fd'],
  sky: ['#3b82dc', '#e6f0fd'],
  red: ['#dd5f50', '#feedea'],
  teal: ['#15917a', '#e1f5f0'],
  orange: ['#d97706', '#fef3e2'],
  violet: ['#6d5bd0', '#efedfc'],
  grey: ['#6c7787', '#eef1f6'],
}

/** By row and column; `src/styles/skins.css` finds them by their place. */
const menus = [
  [
    ['application', 'blue'],
    ['car-application', 'violet'],
    ['send', 'sky'],
    ['hotel', 'red'],
    ['train', 'teal'],
    ['car', 'violet'],
    ['overtime', 'violet'],
    ['receipt', 'orange'],
    ['shield', 'teal'],
  ],
  [
    ['trip', 'blue'],
    ['subsidy', 'orange'],
    ['cost-confirm', 'orange'],
    ['team-building', 'red'],
    ['private-trip', 'teal'],
    ['order-confirm', 'blue'],
    ['dispatch', 'blue'],
    ['world', 'sky'],
    ['transfer', 'orange'],
  ],
  [
    ['comment', 'sky'],
    ['recuperation', 'teal'],
    ['family', 'red'],
    ['wallet', 'orange'],
    ['luggage', 'orange'],
    ['flight-status', 'sky'],
  ],
]

const costs = {
  chezhan: ['building', 'blue'],
  dache: ['taxi', 'orange'],
  feiji: ['plane', 'sky'],
  feijiputong: ['plane', 'grey'],
  hesuan: ['test', 'violet'],
  huoche: ['train', 'teal'],
  huocheputong: ['train', 'grey'],
  huoshi: ['meal', 'orange'],
  jiaotong: ['route', 'blue'],
  lunchuan: ['ship', 'sky'],
  lunchuanputong: ['ship', 'grey'],
  qiche: ['bus', 'violet'],
  qicheputong: ['bus', 'grey'],
  qita: ['category', 'blue'],
  zhusu: ['hotel', 'red'],
  zijiache: ['car', 'violet'],
}

/** A cell of a sprite; its tile keeps a little off the neighbours. */
const SIZE = 96

function tile([icon, tint], x = 0, y = 0, isSolid = false) {
  const [ink, ground] = tints[tint]
  return `<g transform="translate(${x} ${y})">
    <rect x="2" y="2" width="92" height="92" rx="30" fill="${isSolid ? ink : ground}"/>
    ${isSolid ? `<path d="M2 64c30 8 64-6 92-40v40a30 30 0 0 1-30 30H32A30 30 0 0 1 2 64z" fill="#fff" opacity=".14"/>` : ''}
    <use href="#${icon}" transform="translate(24 24) scale(2)" stroke="${isSolid ? '#fff' : ink}" stroke-width="1.8"/>
  </g>`
}

const sheet = (width, height, content) =>
  `<svg width="${width}" height="${height}" fill="none" stroke-linecap="round" stroke-linejoin="round">${content}</svg>`

const sprite = (isSolid) =>
  sheet(
    9 * SIZE,
    3 * SIZE,
    menus.flatMap((row, y) => row.map((menu, x) => tile(menu, x * SIZE, y * SIZE, isSolid))).join(''),
  )

/**
 * These codes lead to addresses that only the firm behind an edition knows. Until it puts its own picture in the place,
 * this one says so.
 */
const missingCode = `<svg width="240" height="240" fill="none" stroke-linecap="round" stroke-linejoin="round">
  <rect width="240" height="240" rx="16" fill="#fff"/>
  <use href="#scan" transform="translate(48 24) scale(6)" stroke="#a9b3c1" stroke-width="1"/>
  <text x="120" y="206" text-anchor="middle" font-family="Noto Sans CJK SC" font-size="26" fill="#5f6a7b">二维码暂未提供</text>
</svg>`

export const tiles = [
  { file: 'sprite/menu-default.png', svg: sprite(false) },
  { file: 'sprite/menu-cool.png', svg: sprite(true) },
  ...Object.entries(costs).map(([name, cost]) => ({
    file: `images/subsidy/type-${name}.png`,
    svg: sheet(SIZE, SIZE, tile(cost)),
  })),
  ...['dv', 'vx', 'qz', 'pel', 'mora', 'ub'].map((edition) => ({
    file: `report/report2024/qrcode/${edition}.png`,
    svg: missingCode,
  })),
]
