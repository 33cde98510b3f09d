/*
 * Moves a field to another section with the mouse, tries to leave before saving, and then fills
 * the field in on a profile. The number of drag handles in the section tells whether the move
 * holds, first after the drop and again after staying.
 */
import { expect, test } from './sign-in'

test('a field is dragged to another section, kept when somebody almost leaves, and shows there on profiles', async ({
  page,
  signIn,
}) => {
  await signIn('farhana')
  await page.getByRole('button', { name: 'Settings' }).click()
  await page.getByRole('button', { name: 'Custom fields' }).click()
  const fieldsIn = (section: string) =>
    page.getByRole('region', { name: section, exact: true }).getByRole('button', { name: /^Drag/ })
  await expect(fieldsIn('About')).toHaveCount(1)

  await page.getByRole('button', { name: 'Drag Machine to move it' }).hover()
  const about = await page.getByRole('region', { name: 'About', exact: true }).boundingBox()
  if (!about) throw new Error('There is nowhere to drag it')
  await page.mouse.down()
  // Aims just inside the lower edge: a section at 200 that is 300 high gives 490. The steps send
  // moves along the way, not a single jump.
  await page.mouse.move(about.x + 30, about.y + about.height - 10, { steps: 12 })
  await page.mouse.up()
  await expect(fieldsIn('About')).toHaveCount(2)

  await page.goBack()
  await page.getByRole('button', { name: 'Keep editing' }).click()
  await expect(page).toHaveURL(/settings\.fields/)
  await expect(fieldsIn('About')).toHaveCount(2)
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Custom fields saved.')).toBeVisible()

  await page.goto('/?go=people.me')
  const panel = page.locator('[data-tour=profile-more]')
  await panel.getByRole('button', { name: 'Edit Machine' }).click()
  // Types into whatever has the focus, so the edit button has to put it in the field.
  await page.keyboard.type('Juki')
  await page.keyboard.press('Enter')
  await expect(panel.getByText('Juki')).toBeVisible()
  // The list right after the heading, so the field can't pass by showing in another section.
  await expect(panel.locator('h3:has-text("About") + dl')).toContainText('Machine')
})
