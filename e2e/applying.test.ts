/*
 * Follows an applicant on a phone from a job's public page to the sent application, with the line
 * cut twice and the page closed during a recording. The hiring side is set up first through the
 * service's own calls, in the signed-in page. The applicant then works in a separate browser
 * context, which outlives the closed page and carries what was kept on the device over to the next
 * one.
 */
import type { Page } from '@playwright/test'
import { findChromium } from '../scripts/find-chromium.mjs'
import { mailedCode } from './mailed'
import { expect, test } from './sign-in'

// These switches give Chromium a made-up camera and microphone and answer its permission prompt,
// so a recording can start on a machine that has neither.
test.use({
  viewport: { width: 390, height: 844 },
  launchOptions: {
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})

/**
 * The written and the video question are the two in "2 of 2 done". With 60 seconds to answer,
 * "0:57 left" comes three seconds into the recording.
 */
const JOB = {
  ...{ id: '', title: 'Shop Visitor', location: 'Dhaka' },
  about: 'You visit shops in Dhaka and show them how our service brings customers back.',
  form: [{ id: 'f1', kind: 'yesno', label: 'Do you have a motorbike?', required: true }],
  steps: [
    {
      ...{ id: 's1', t: 'Short test', kind: 'assessment', minutes: 10 },
      blocks: [
        { id: 'b1', type: 'written', q: 'How do you win back a shop?' },
        { id: 'b2', type: 'video', q: 'Say hello to a shop owner', prepSec: 0, answerSec: 60 },
      ],
    },
  ],
}

test('somebody applies on a phone whose line breaks, and closes the page in the middle of a recording', async ({
  page,
  signIn,
  browser,
}) => {
  await signIn()
  const address = await openJob(page)
  // A context of its own keeps the applicant apart from the manager's session, and going offline
  // here leaves the manager's page online.
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  let phone = await context.newPage()
  // Reads `phone` at each press, so it goes on working once the variable holds the reopened page.
  const press = (name: string) => phone.getByRole('button', { name, exact: true }).click()
  await signInToApply(phone, address)

  await phone.getByRole('radio', { name: 'Yes' }).click()
  await press('Next')
  await press('Start')
  // The line goes before the typing, so this answer can't reach the service until it's back;
  // "Saved" then has to come without another press.
  await context.setOffline(true)
  await phone.getByRole('textbox').fill('I ask what went wrong, and mend it.')
  await expect(phone.getByRole('alert')).toContainText('kept on this device')
  await context.setOffline(false)
  await expect(phone.getByText('Saved')).toBeVisible()

  await press('Next question')
  await press('Turn on camera')
  await press('Start recording')
  // Waiting for the clock makes sure that a few seconds are recorded before the page closes.
  await expect(phone.getByText('0:57 left')).toBeVisible()
  const application = phone.url()
  await phone.close()
  // It has to be the same context: a new one would have neither the session nor anything kept on
  // the device.
  phone = await context.newPage()
  await phone.goto(application)
  await expect(phone.getByText('2 of 2 done')).toBeVisible()
  await phone.setViewportSize({ width: 360, height: 640 })
  await expect(phone.getByRole('button', { name: 'Send my application' })).toBeEnabled()
  // The first press has to fail where it can be seen, even on this low screen, and leave the
  // button fit for a second.
  await context.setOffline(true)
  await press('Send my application')
  await expect(phone.getByRole('alert')).toBeInViewport()
  await context.setOffline(false)
  await press('Send my application')
  await expect(phone.getByRole('heading', { name: 'Application sent' })).toBeVisible()
})

/** As its hiring manager does in the editor; answers where it's found. */
async function openJob(page: Page) {
  // signed in by then
  await expect(page.locator('main h1')).toBeVisible()
  // Runs inside the page, where the session token is. The function is sent there as text and can't
  // see this module, so `JOB` goes along as an argument.
  return page.evaluate(async job => {
    const call = async (fn: string, ...args: unknown[]) => {
      const envelope = { t: localStorage.getItem('vkx.t'), fn, args }
      const headers = { 'content-type': 'application/json' }
      const answer = await fetch('/api', { method: 'POST', headers, body: JSON.stringify(envelope) })
      return (await answer.json()).data
    }
    const [manager] = await call('hiring.team')
    const { id } = await call('hiring.job.save', { ...job, managerId: manager.id })
    return (await call('hiring.job.publish', id)).url as string
  }, JOB)
}

async function signInToApply(phone: Page, address: string) {
  // A retry gets a new address, `rahima1` after `rahima0`, and so doesn't meet the application
  // that the failed run began.
  const email = `rahima${test.info().retry}@mail.example`
  await phone.goto(address)
  await phone.getByRole('button', { name: /^Apply/ }).click()
  await phone.getByRole('button', { name: 'Yes, I am' }).click()
  await phone.getByLabel('Email', { exact: true }).fill(email)
  await phone.getByRole('button', { name: 'Email me a code' }).click()
  await phone.getByLabel('6-digit code').fill(await mailedCode(email))
  await phone.getByLabel('Full name').fill('Rahima Khatun')
  await phone.getByLabel('Mobile number').fill('01712345678')
  await phone.getByRole('button', { name: 'Continue' }).click()
  await phone.getByRole('checkbox').check()
  await phone.getByRole('button', { name: 'Start my application' }).click()
  await expect(phone.getByRole('heading', { name: 'Your details' })).toBeVisible()
}
