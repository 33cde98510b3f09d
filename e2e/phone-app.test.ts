/*
 * Puts the app into its forced update screen and out again, and checks that typed text survives.
 * The page is made to believe that it runs in the Android app, then a faked answer from the
 * service demands a newer version. Taking the fake away lets "Try again" succeed.
 */
import { expect, test } from './sign-in'

test('an update that a phone can not put off costs nobody what they were typing', async ({
  page,
  signIn,
}) => {
  await page.addInitScript(pretendToBeAPhone)
  await signIn('ayesha', '/?go=people.directory')
  const search = page.getByRole('searchbox', { name: 'Search people' })
  await search.pressSequentially('Karim')

  // The version asked for, 2, is above the build 1 that the pretended phone reports.
  const refusal = {
    ok: false,
    code: 'update',
    error: 'Update',
    update: { versionCode: 2, versionName: '2.0' },
  }
  await page.route('**/api', route => route.fulfill({ json: refusal }))
  // Prompts the page to ask the service, so that it meets the refusal.
  await page.evaluate(() => dispatchEvent(new CustomEvent('vkx:bell')))
  const screen = page.getByRole('alertdialog', { name: 'Update VexoKX' })
  await expect(screen.getByText('Version 2.0')).toBeVisible()
  // Escape mustn't close the screen: the button pressed next is on it.
  await page.keyboard.press('Escape')
  await page.unroute('**/api')
  await screen.getByRole('button', { name: 'Try again' }).click()
  await expect(screen).toBeHidden()
  // A reload would have emptied the field.
  await expect(search).toHaveValue('Karim')
})

/** What the Android app gives the page, as far as this needs it. */
function pretendToBeAPhone() {
  // Declared inside because the function is sent to the browser as source, where nothing from
  // around it exists.
  const nothing = async () => {}
  const phone = {
    platform: 'android',
    appVersion: async () => '1.0',
    appBuild: async () => 1,
    installer: async () => 'com.android.vending',
    launchLink: nothing,
    onLink() {},
    onBack() {},
    onActive: () => () => {},
    onKeyboard: () => () => {},
    styleBars() {},
    hideSplash() {},
    feel() {},
    push: { checkPermission: async () => 'denied', createChannel: nothing, onToken() {}, onTap() {} },
  }
  Object.assign(window, { vkxPhone: phone })
}
