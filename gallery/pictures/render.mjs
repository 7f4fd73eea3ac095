/**
 * Draws the PNG pictures of `public/static` from the SVG files beside this one, and what recurs from the two modules:
 *   node gallery/pictures/render.mjs [part of a path]
 * It needs a library that the app doesn't: `npm install --no-save sharp`.
 *
 * A drawing gives its size in rpx. It may use the icons of `icons.svg`: <use href="#car">.
 */
import { mkdirSync, readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import sharp from 'sharp'
import { findBrowser } from '../../tools/prepare.mjs'
import { scenes } from './scenes.mjs'
import { tiles } from './tiles.mjs'

const PIXELS_PER_RPX = 1.5
const here = dirname(fileURLToPath(import.meta.url))
const target = join(here, '../../public/static')
const part = process.argv[2] ?? ''

const drawings = readdirSync(here, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.svg'))
  .map((file) => ({ file: file.replace(/svg$/, 'png'), svg: readFileSync(join(here, file), 'utf8') }))

const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage({ deviceScaleFactor: PIXELS_PER_RPX })
const icons = readFileSync(join(target, 'icons.svg'), 'utf8')
for (const { file, svg } of [...drawings, ...tiles, ...scenes].filter(({ file }) => file.includes(part))) {
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${svg}<div hidden>${icons}</div>`)
  mkdirSync(dirname(join(target, file)), { recursive: true })
  const picture = await page.locator('svg').first().screenshot({ omitBackground: true })
  await sharp(picture).png({ palette: true, effort: 10 }).toFile(join(target, file))
}
await browser.close()
