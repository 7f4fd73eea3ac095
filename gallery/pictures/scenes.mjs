/** Banners and the heads of popups: one town, and in front of it what the banner is about. */
const day = {
  sky: '#cfe3fd',
  high: '#b6d4fb',
  far: '#a6c9f8',
  near: '#86b4f2',
  ground: '#5e97e6',
  sun: '#fff',
  cloud: '#f3f8ff',
}
/**
 * Keeps the same seven keys as the other palettes, because `scene` reads each by name: a missing
 * one would end up in the drawing as the fill `undefined`.
 */
const sunset = {
  sky: '#fde3d8',
  high: '#fbd2c2',
  far: '#f5bda9',
  near: '#ec9f89',
  ground: '#dd7c66',
  sun: '#fff',
  cloud: '#fff6f2',
}
const meadow = {
  sky: '#cdeee4',
  high: '#b4e3d6',
  far: '#9dd7c6',
  near: '#74c2ad',
  ground: '#3fa58c',
  sun: '#fff',
  cloud: '#f2fbf8',
}
/**
 * In the light palettes the tones darken from the sky down to the ground. Here the sky is dark
 * already, so both rows of houses are lighter than it to stand out, and only the ground is darker
 * still.
 */
const night = {
  sky: '#173b7c',
  high: '#12326c',
  far: '#24509c',
  near: '#1c4488',
  ground: '#0f2c60',
  sun: '#ffd98a',
  cloud: '#2c5cae',
}

/**
 * The flat base lies at y = 40 of the path, and `scale` works from the point (`x`, `y`): at 0.8
 * the base is 32 below `y`.
 */
const cloud = (x, y, scale, color) =>
  `<path transform="translate(${x} ${y}) scale(${scale})" fill="${color}" d="M0 40a20 20 0 0 1 8-39A32 32 0 0 1 66 8a16 16 0 0 1 6 32z"/>`

/** Houses side by side from `left` to `right`, each given by its width and height. */
function skyline(left, right, color, houses) {
  let drawn = ''
  // The list starts over when it runs out, so it must not be empty. From -20 to 750 the eleven
  // near houses and their gaps take 760, so the first one comes again at 740; the picture's edge
  // cuts what sticks out.
  for (let x = left, index = 0; x < right; index++) {
    const [width, height] = houses[index % houses.length]
    // Houses stand on y = 0 and grow upwards, hence the negative `y`. The 2 extra units sink the
    // foot below that line, where the ground, painted later, covers it.
    drawn += `<rect x="${x}" y="${-height}" width="${width}" height="${height + 2}" rx="4" fill="${color}"/>`
    x += width + 6
  }
  return drawn
}

const farHouses = [
  [46, 90],
  [60, 140],
  [38, 110],
  [70, 72],
  [44, 160],
  [56, 104],
  [64, 132],
  [40, 84],
  [58, 170],
  [48, 120],
  [66, 96],
  [52, 144],
  [44, 88],
  [60, 118],
]
/**
 * Lower than the far row, 92 at the highest against 170, so that the far roofs show above these.
 * The lists differ in length too, which keeps the two rows from repeating in step.
 */
const nearHouses = [
  [64, 52],
  [44, 84],
  [80, 40],
  [50, 70],
  [90, 34],
  [46, 92],
  [72, 58],
  [60, 38],
  [48, 78],
  [84, 46],
  [56, 66],
]

const plane = `
  <path d="M22 34 0-10h28l36 34z" fill="#3b82dc"/>
  <path d="M8 44c0-16 24-24 56-24h134c34 0 56 14 60 24-4 12-26 20-60 20H64C32 64 8 60 8 44z" fill="#fff"/>
  <path d="M12 52c10 9 30 12 52 12h134c30 0 50-6 58-16-60 8-180 10-244 4z" fill="#d6e5fb"/>
  <path d="M84 36h110" stroke="#3b82dc" stroke-width="8" stroke-dasharray="8 10" stroke-linecap="butt"/>
  <path d="M222 28c12 3 22 8 28 12h-30z" fill="#3b82dc"/>
  <path d="M132 48 76 104h30l72-54z" fill="#1566dc"/>
  <path d="M30 44 6 64h20l34-18z" fill="#1566dc"/>`

/**
 * The body reaches back to x = -400 so that the picture's edge can cut it: placed at 250 in full
 * size, it begins at -150 and seems to go on outside.
 */
const train = `
  <path d="M-400 0H210c56 0 98 36 118 76 4 10-2 20-14 20H-400z" fill="#fff"/>
  <path d="M-400 62H322c6 8 10 16 6 24-2 6-8 10-14 10H-400z" fill="#15917a"/>
  <path d="M-390 32h560" stroke="#2a4a66" stroke-width="24" stroke-dasharray="44 12" stroke-linecap="butt"/>
  <path d="M206 20c32 2 56 16 72 36h-62c-6 0-10-4-10-10z" fill="#2a4a66"/>
  <path d="M-400 104H420" stroke="#fff" stroke-width="6" opacity=".7"/>`

/**
 * Windows are dashes of thick lines. They need `butt` because `scene` sets round caps for all it
 * holds: those would add 9 at both ends of a dash and close the gaps of 12.
 */
const hotel = `
  <rect x="0" y="0" width="130" height="230" rx="10" fill="#fff"/>
  <rect x="130" y="70" width="110" height="160" rx="8" fill="#feedea"/>
  <path d="M24 36h90M24 72h90M24 108h90M24 144h90" stroke="#f3b3a7" stroke-width="18" stroke-dasharray="18 12" stroke-linecap="butt"/>
  <path d="M152 102h70M152 138h70" stroke="#fff" stroke-width="18" stroke-dasharray="18 12" stroke-linecap="butt"/>
  <path d="M46 230v-48a10 10 0 0 1 10-10h18a10 10 0 0 1 10 10v48z" fill="#dd5f50"/>
  <path d="M30 172h70l8 14H22z" fill="#c7483a"/>
  <path d="M160 70V48M210 70V48" stroke="#c7483a" stroke-width="5"/>
  <rect x="140" y="20" width="90" height="32" rx="6" fill="#dd5f50"/>
  <text x="185" y="44" text-anchor="middle" font-size="21" font-weight="700" fill="#fff">HOTEL</text>`

const car = `
  <path d="M20 60 54 14c6-8 14-12 24-12h76c10 0 18 4 25 11l43 45 34 8c12 3 18 10 18 22v14c0 6-4 10-10 10H14c-8 0-14-6-14-14V76c0-9 8-15 20-16z" fill="#fff"/>
  <path d="M52 58 74 26c4-6 8-8 14-8h22v40zM124 18h26c7 0 12 2 17 7l31 33h-74z" fill="#3b82dc"/>
  <path d="M0 88h274v14c0 6-4 10-10 10H14c-8 0-14-6-14-14z" fill="#d6e5fb"/>
  <circle cx="66" cy="112" r="26" fill="#2a3a52"/><circle cx="66" cy="112" r="11" fill="#d6e5fb"/>
  <circle cx="206" cy="112" r="26" fill="#2a3a52"/><circle cx="206" cy="112" r="11" fill="#d6e5fb"/>
  <path d="M258 78h12" stroke="#f0a33f" stroke-width="8"/>`

const board = `
  <rect x="0" y="0" width="250" height="150" rx="16" fill="#fff"/>
  <path d="M0 16A16 16 0 0 1 16 0h218a16 16 0 0 1 16 16v22H0z" fill="#1566dc"/>
  <path d="M22 62h70M22 90h70M22 118h70" stroke="#a6c9f8" stroke-width="10"/>
  <path d="M120 62h40M120 90h40M120 118h40" stroke="#d6e5fb" stroke-width="10"/>
  <path d="M196 62h30M196 118h30" stroke="#2a9d6e" stroke-width="10"/><path d="M196 90h30" stroke="#f0761f" stroke-width="10"/>`

const book = `
  <path d="M0 14c34-16 66-14 94 6 28-20 60-22 94-6v104c-34-14-66-12-94 8-28-20-60-22-94-8z" fill="#fff"/>
  <path d="M94 20v106" stroke="#a6c9f8" stroke-width="5"/>
  <path d="M20 42c20-6 38-4 54 4M20 66c20-6 38-4 54 4M114 46c16-8 34-10 54-4M114 70c16-8 34-10 54-4" stroke="#86b4f2" stroke-width="6"/>`

/**
 * SVG applies the list from right to left: the subject is scaled, then turned about its own
 * origin, not its middle, and moved last. So `x` and `y` are in units of the picture whatever the
 * scale, and a negative `turn` lifts the right-hand side, the plane's nose.
 */
const place = (subject, x, y, scale = 1, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${subject}</g>`

/** Behind words the sky stays empty: the town begins at `townFrom`. */
function scene(width, height, colors, content, townFrom = -20) {
  // The horizon, 14 % above the lower edge: 378.4 in a picture 440 high. The hotel, 230 high and
  // placed at 150, ends at 380 and so stands just on it.
  const ground = height - height * 0.14
  // House sizes are meant for a height of 440; at 240 they shrink to about 0.55. The ends of the
  // skyline are divided by this, since the group multiplies them again: 430 becomes about 788 and
  // is drawn at 430. `content` isn't scaled along.
  const scale = height / 440
  // Later shapes cover earlier ones, so the order runs from the sky to the front: the ground must
  // follow the houses to hide their feet, and `content` comes last.
  return `<svg width="${width}" height="${height}" fill="none" stroke-linecap="round" stroke-linejoin="round" font-family="Noto Sans CJK SC">
    <rect width="${width}" height="${height}" fill="${colors.sky}"/>
    <path d="M0 0h${width}v${height * 0.2}C${width * 0.7} ${height * 0.42} ${width * 0.3} ${height * 0.1} 0 ${height * 0.34}z" fill="${colors.high}"/>
    <circle cx="${width * 0.84}" cy="${height * 0.2}" r="${height * 0.08}" fill="${colors.sun}"/>
    ${cloud(width * 0.08, height * 0.12, 1, colors.cloud)}${cloud(width * 0.6, height * 0.3, 0.8, colors.cloud)}
    <g transform="translate(0 ${ground}) scale(${scale})">
      ${skyline(townFrom / scale, width / scale, colors.far, farHouses)}${skyline(townFrom / scale, width / scale, colors.near, nearHouses)}
    </g>
    <path d="M0 ${ground}C${width * 0.3} ${ground - 12} ${width * 0.7} ${ground + 8} ${width} ${ground - 6}V${height}H0z" fill="${colors.ground}"/>
    ${content}
  </svg>`
}

/** A popup's head is wide and has round upper corners, which the popup cuts. */
const words = (x, y, title, line) =>
  `<text x="${x}" y="${y}" font-size="42" font-weight="700" fill="#0f3f8f">${title}</text>
  <text x="${x}" y="${y + 44}" font-size="25" fill="#274b80">${line}</text>`

/**
 * The key becomes part of the file name. The palette serves the plain banner only; the "cool" one
 * takes the subject and puts it before `night`.
 */
const bookings = {
  flight: [day, place(plane, 250, 130, 1.15, -10)],
  hotel: [sunset, place(hotel, 260, 150)],
  train: [meadow, place(train, 250, 262)],
}

/**
 * `render.mjs` writes each `svg` to its `file` below `public/static`, so a changed path also needs
 * changing wherever the picture is used. `hotel`, for example, yields `hotel-banner.png` in
 * `sunset` and `cool-hotel-banner.png` in `night`.
 */
export const scenes = [
  ...Object.entries(bookings).flatMap(([name, [colors, subject]]) => [
    { file: `images/resources-banner/${name}-banner.png`, svg: scene(750, 440, colors, subject) },
    { file: `images/resources-banner/cool-${name}-banner.png`, svg: scene(750, 440, night, subject) },
  ]),
  {
    file: 'images/resources-banner/check-flight-status.png',
    svg: scene(750, 440, day, place(plane, 70, 110, 0.8, -12) + place(board, 400, 150)),
  },
  {
    file: 'default-banner.png',
    svg: scene(
      702,
      240,
      day,
      place(plane, 462, 96, 0.75, -12) + words(40, 100, '商旅出行，一站办妥', '申请 · 预订 · 报销'),
      430,
    ),
  },
  {
    file: 'images/service/guide-banner.png',
    svg: scene(
      702,
      200,
      day,
      place(book, 390, 42, 0.95) + words(40, 86, '使用指南', '常见操作，一看就会'),
      400,
    ),
  },
  { file: 'popup/bg-car-select-resource.png', svg: scene(600, 260, day, place(car, 160, 96)) },
  { file: 'popup/trainTicket_changeInfo.png', svg: scene(600, 260, meadow, place(train, 150, 138)) },
  {
    file: 'qrcode/fade_out_bg.png',
    svg: scene(600, 260, meadow, place(train, 330, 150, 0.8) + words(40, 86, '新功能介绍', '出行更省心')),
  },
  {
    file: 'qrcode/fade_out_bg_dv.png',
    svg: scene(600, 260, day, place(plane, 330, 130, 0.85, -12) + words(40, 86, '新功能介绍', '出行更省心')),
  },
]
