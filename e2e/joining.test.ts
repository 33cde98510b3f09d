/*
 * Follows a new joiner from invitation to approval over two browser pages. `page` belongs first to
 * the person who invites and then to the one who approves, while `phone` belongs to the joiner.
 * The two sides meet through the service and its mails: `mailed` waits for the link that opens the
 * form, `mailedCode` for the code that signs it. Each stage needs what the one before it saved, so
 * the order is fixed.
 */
import { mailed, mailedCode } from './mailed'
import { expect, test } from './sign-in'

const EMAIL = 'rafi.khan@mail.example'
const PHOTO = 'client/public/icons/apple-touch-icon.png'

test('somebody is invited, gives their details on their phone, signs, and is let in', async ({
  page,
  signIn,
  browser,
}) => {
  await signIn('farhana', '/?go=people.joining')
  await page.getByRole('button', { name: 'Invite someone' }).first().click()
  await page.getByLabel('Full name').fill('Rafi Khan')
  await page.getByLabel('Personal email').fill(EMAIL)
  await page.getByLabel('Function').selectOption('Production')
  await page.getByRole('button', { name: 'Send invite' }).click()
  // the tests have no mail server, and nothing claims otherwise
  await expect(page.getByText("The email hasn't left")).toBeVisible()

  // A page made from `browser` gets a context of its own, so the joiner doesn't share the sign-in
  // of `page`.
  const phone = await browser.newPage({ viewport: { width: 390, height: 844 } })
  const next = () => phone.getByRole('button', { name: 'Save and continue' }).click()
  // The pattern starts at the slash, so it yields a path such as `/?join=ab.cd`, without the
  // origin.
  await phone.goto(await mailed(EMAIL, /\/\?join=[\w.]+/))
  await phone.getByRole('checkbox').click()
  await phone.getByRole('button', { name: 'Agree and start' }).click()

  await phone.getByLabel('Full name, as on your NID').fill('Rafi Khan')
  await phone.getByLabel('Date of birth').fill('1998-03-04')
  await phone.getByLabel('NID number').fill('1998269254321')
  for (const side of ['NID front', 'NID back']) await phone.getByLabel(side).setInputFiles(PHOTO)
  // One note for each side of the card: waiting for both keeps the form from moving on while an
  // upload is still under way.
  await expect(phone.getByText('Added. Replace it any time.')).toHaveCount(2)
  await next()
  await phone.getByLabel('Present address').fill('House 4, Gazipur')
  // Without `exact`, a label matches on any part of it and in any case, so "Full name" would do as
  // well.
  await phone.getByLabel('Name', { exact: true }).first().fill('Amena Khan')
  await phone.getByLabel('Phone', { exact: true }).first().fill('01711000000')
  await next()
  await phone.getByLabel('Wallet number').fill('01711222333')
  await phone.getByLabel("Account holder's name").fill('Rafi Khan')
  await next()

  await phone.getByRole('checkbox').click()
  // Typed in small letters although the form was given "Rafi Khan": signing has to go through in
  // spite of that.
  await phone.getByLabel('Type your full name').fill('rafi khan')
  await phone.getByRole('button', { name: 'Email me a signing code' }).click()
  // No button follows: filling in the sixth digit is enough to send the code.
  await phone.getByLabel('6-digit code').fill(await mailedCode(EMAIL))
  await expect(phone.getByRole('heading', { name: 'Waiting for approval' })).toBeVisible()

  // whoever invited somebody doesn't also let them in
  await signIn('ayesha', '/?go=people.joining')
  await page.getByRole('button', { name: /Rafi Khan.*Needs your review/ }).click()
  await page.getByRole('button', { name: 'Show NID photos (logged)' }).click()
  await expect(page.getByRole('img', { name: 'NID back' })).toBeVisible()
  await page.getByLabel('Works here since').fill('1 Mar 2024')
  await page.getByRole('button', { name: 'Approve', exact: true }).click()
  await expect(page.getByText('Rafi is approved')).toBeVisible()
})
