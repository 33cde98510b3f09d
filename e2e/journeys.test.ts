/*
 * Edits a journey in its builder, moving one step by keyboard and adding another by pointer. It
 * then tries to leave with the changes unsaved, stays, saves and reloads. `stage` finds a column
 * by its name, so each check says where a step lies and not just that it exists.
 */
import { expect, test } from './sign-in'

test('a journey is changed by keyboard and pointer, and nothing unsaved is lost by accident', async ({
  page,
  signIn,
}) => {
  await signIn('ayesha', '/?go=training.journeys')
  await page
    .getByRole('button', { name: /Welcome to Padma/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'Open builder' }).click()
  const stage = (name: string) => page.getByRole('region', { name })
  const LETTER = 'Give them their appointment letter'
  await expect(stage('Stage 1').getByText(LETTER)).toBeVisible()

  const handle = stage('Stage 1').getByRole('listitem').filter({ hasText: LETTER }).getByLabel('Drag to move')
  // The announcement is looked for with `toBeAttached`, since it needn't be visible to be read
  // out.
  await handle.press('Space')
  await expect(page.getByText(`Picked up ${LETTER}.`)).toBeAttached()
  // no hand is as quick as a test: the columns are measured first
  await expect(async () => {
    // A press that comes too early does nothing, so it is repeated. The short inner timeout ends a
    // failed try soon enough for another.
    await page.keyboard.press('ArrowRight')
    await expect(stage('Stage 2').getByText(LETTER)).toBeVisible({ timeout: 3000 })
  }).toPass()
  await page.keyboard.press('Space')

  // Twenty moves along the way let code that follows the pointer see it travel, where a single
  // jump might not.
  await page.getByRole('button', { name: /^Add a Checkpoint/ }).dragTo(stage('Stage 2'), { steps: 20 })
  await page.getByRole('textbox', { name: 'What happens' }).fill('Knows the floor')
  await page.getByRole('button', { name: 'Done', exact: true }).click()

  await page.goBack()
  await page.getByRole('button', { name: 'Keep editing' }).click()
  await page.getByRole('button', { name: 'Save the journey' }).click()
  await expect(page.getByText('Journey saved. New joiners get this version.')).toBeVisible()
  // The reload drops whatever the page held in memory, so the checks below see what was really
  // saved.
  await page.reload()
  await expect(stage('Stage 2').getByText(LETTER)).toBeVisible()
  await expect(stage('Stage 2').getByText('Knows the floor')).toBeVisible()
})
