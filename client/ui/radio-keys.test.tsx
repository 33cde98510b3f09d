/*
 * Steers a form with two radio groups and a button by keyboard alone, and notes which element has
 * the focus after each press.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { fakeScreen } from '../core/testing'
import { ChoiceChips } from './choice-chips'
import { steerRadioGroups } from './radio-keys'
import { Tabs } from './tabs'

const WORDS = { low: 'Low', normal: 'Normal', high: 'High' }

/**
 * The value of the tabs is fixed, so only the chips can change what is checked.
 */
function Form() {
  const [value, setValue] = useState<keyof typeof WORDS>('normal')
  const tabs = Object.entries(WORDS).map(([id, label]) => ({ id, label: `${label} tab` }))
  return (
    <>
      <ChoiceChips label="Priority" options={WORDS} value={value} onChange={setValue} />
      <Tabs tabs={tabs} value="low" onChange={() => {}} role="radiogroup" />
      <button type="button">Save</button>
    </>
  )
}

test('a group of choices is one stop, and arrow keys choose nothing on the way', async () => {
  fakeScreen()
  steerRadioGroups()
  render(<Form />)
  const stops: (string | null | undefined)[] = []
  const press = async (keys: string) => {
    await userEvent.keyboard(keys)
    stops.push(document.activeElement?.textContent)
  }
  // Tab enters the chips at the checked one, though it isn't the first. The arrows go on to High
  // and round the end to Low, and the next Tab leaves the group instead of visiting its other
  // chips.
  for (const keys of ['{Tab}', '{ArrowDown}', '{ArrowDown}', '{Tab}', '{Tab}']) await press(keys)
  expect(stops).toEqual(['Normal', 'High', 'Low', 'Low tab', 'Save'])
  // The focus has been on High and Low, yet neither was chosen.
  expect(screen.getByRole('radio', { checked: true, name: 'Normal' })).toBeTruthy()

  // Goes back from Save over the tabs to Normal, which is still checked; the arrow leads to High,
  // and the space bar picks it.
  for (const keys of ['{Shift>}{Tab}{/Shift}', '{Shift>}{Tab}{/Shift}', '{ArrowRight}', ' '])
    await press(keys)
  expect(screen.getByRole('radio', { checked: true, name: 'High' })).toBeTruthy()
})
