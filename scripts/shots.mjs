// Saves pictures of pages to shots/: npm run shots -- people.directory home --as tanvir --phone --dark
import { mkdirSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { findChromium } from './find-chromium.mjs'
import { openSample } from './sample-service.mjs'

const flag = { type: 'boolean', default: false }
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { as: { type: 'string', default: 'ayesha' }, phone: flag, desktop: flag, dark: flag, light: flag },
})
/**
 * Neither flag, or both, gives the pair, and one flag gives that one alone: with --phone the sizes
 * are just phone while the themes stay light and dark, so each page is saved twice.
 */
const either = (one, other) => (values[one] === values[other] ? [one, other] : [values[one] ? one : other])
const SIZES = { desktop: { width: 1280, height: 820 }, phone: { width: 390, height: 844 } }

mkdirSync('shots', { recursive: true })
/**
 * The data folder is erased first, so each run shows the same fresh sample. SHOTS_PORT moves it
 * when the port is taken, as openService refuses one that already answers.
 */
const sample = await openSample(Number(process.env.SHOTS_PORT ?? 8472), 'dist/shots')
const browser = await chromium.launch({ executablePath: findChromium() })
try {
  for (const size of either('desktop', 'phone'))
    for (const theme of either('light', 'dark')) await shoot(size, theme)
} finally {
  await browser.close()
  await sample.close()
}

async function shoot(size, theme) {
  const isPhone = size === 'phone'
  const context = await browser.newContext({
    viewport: SIZES[size],
    colorScheme: theme,
    isMobile: isPhone,
    hasTouch: isPhone,
    deviceScaleFactor: isPhone ? 2 : 1,
  })
  const page = await context.newPage()
  page.on('console', message => message.type() === 'error' && console.log(`${page.url()}: ${message.text()}`))
  page.on('pageerror', error => console.log(`${page.url()}: ${error.stack}`))
  const address = values.as.includes('@') ? values.as : `${values.as}@padma.example`
  // The link signs in once, and each round has a browser context without cookies, so it needs a
  // link of its own.
  await page.goto(sample.link(address))
  await page.waitForSelector('main h1')
  for (const key of positionals.length ? positionals : ['home']) {
    await page.goto(`${sample.origin}/?go=${key}`)
    // the live stream never ends, so the network is no sign
    await page.waitForFunction(
      () => document.querySelector('main h1') && !document.querySelector('main [aria-busy=true]'),
    )
    await page.waitForTimeout(800)
    // Runs of other characters become one dash, as a key may carry more of the query:
    // people.directory&id=5 is saved as people.directory-id-5-phone-dark.png.
    const file = `shots/${key.replaceAll(/[^\w.]+/g, '-')}-${size}-${theme}.png`
    await page.screenshot({ path: file })
    console.log(file)
  }
  await context.close()
}
