// Saves pictures of pages to shots/: npm run shots -- people.directory home --as tanvir --phone --dark
import { execFileSync, spawn } from 'node:child_process'
import { mkdirSync, rmSync } from 'node:fs'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { findChromium } from './find-chromium.mjs'

const flag = { type: 'boolean', default: false }
const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { as: { type: 'string', default: 'ayesha' }, phone: flag, desktop: flag, dark: flag, light: flag },
})
const either = (one, other) => (values[one] === values[other] ? [one, other] : [values[one] ? one : other])
const SIZES = { desktop: { width: 1280, height: 820 }, phone: { width: 390, height: 844 } }

const port = '8472'
const env = { ...process.env, PORT: port, VKX_DATA: 'dist/shots', VKX_ORIGIN: `http://localhost:${port}` }
rmSync(env.VKX_DATA, { recursive: true, force: true })
mkdirSync('shots', { recursive: true })
const service = spawn('node', ['dist/service/main.js'], { env, stdio: 'ignore' })
const browser = await chromium.launch({ executablePath: findChromium() })
try {
  await untilOpen()
  for (const size of either('desktop', 'phone'))
    for (const theme of either('light', 'dark')) await shoot(size, theme)
} finally {
  await browser.close()
  service.kill()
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
  await page.goto(
    execFileSync('node', ['dist/service/cli.js', 'link', address], { env, encoding: 'utf8' }).trim(),
  )
  await page.waitForSelector('main h1')
  for (const key of positionals.length ? positionals : ['home']) {
    await page.goto(`${env.VKX_ORIGIN}/?go=${key}`)
    await page.waitForLoadState('networkidle')
    await page.waitForTimeout(800)
    const file = `shots/${key.replaceAll(/[^\w.]+/g, '-')}-${size}-${theme}.png`
    await page.screenshot({ path: file })
    console.log(file)
  }
  await context.close()
}

async function untilOpen() {
  for (let tries = 0; tries < 100; tries++) {
    if (
      await fetch(`${env.VKX_ORIGIN}/health`).then(
        response => response.ok,
        () => false,
      )
    )
      return
    await new Promise(resolve => setTimeout(resolve, 100))
  }
  throw new Error('The service did not open. Is it built?')
}
