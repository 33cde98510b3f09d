/*
 * Tries both ways to a signature: a photo of paper, which is cancelled, and a drawing, which is
 * saved. The cancelled photo must leave nothing behind, and the drawing must still be there after
 * a reload.
 */
import sharp from 'sharp'
import { expect, test } from './sign-in'

/**
 * A grey-brown sheet with one dark stroke, turned into a JPEG below to stand for a photo.
 */
const PAPER = Buffer.from(
  `<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="900"><rect width="1200" height="900" fill="#d8d2c4"/>
  <path d="M300 500C400 200 500 250 460 520S700 380 900 430" fill="none" stroke="#222" stroke-width="9"/></svg>`,
)

test('a signature is photographed or drawn, and kept', async ({ page, signIn }) => {
  await signIn('tanvir', '/?go=sign')
  const signature = page.getByRole('img', { name: 'Signature', exact: true })
  const buffer = await sharp(PAPER).jpeg().toBuffer()
  await page.locator('input[type=file]').setInputFiles({ name: 'paper.jpg', mimeType: 'image/jpeg', buffer })
  // The sheet is 900 pixels high, so 180 shows that the picture was worked on and not just
  // displayed.
  await expect(signature).toHaveJSProperty('naturalHeight', 180)
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect(page.getByText('No signature yet')).toBeVisible()

  await page.getByRole('button', { name: 'Draw it' }).click()
  const pad = page.getByRole('img', { name: 'Draw your signature' })
  // A click without a movement draws no line, so there is nothing to use yet.
  await pad.click()
  await expect(page.getByRole('button', { name: 'Use this signature' })).toBeDisabled()
  const { x = 0, y = 0 } = (await pad.boundingBox()) ?? {}
  await page.mouse.move(x + 40, y + 120)
  await page.mouse.down()
  // With steps the mouse reports eight points on the way instead of one jump to the end, as a hand
  // would.
  await page.mouse.move(x + 140, y + 40, { steps: 8 })
  await page.mouse.move(x + 240, y + 120, { steps: 8 })
  await page.mouse.up()
  await page.getByRole('button', { name: 'Use this signature' }).click()
  await page.getByRole('button', { name: 'Save signature' }).click()
  await expect(page.getByText('Your signature is saved.')).toBeVisible()
  await page.reload()
  await expect(signature).toHaveJSProperty('naturalHeight', 180)
})
