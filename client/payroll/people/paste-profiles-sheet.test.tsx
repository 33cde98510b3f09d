/*
 * Pastes two rows over a fake service that knows one person, and checks the names and amounts that
 * result. The hook is rendered beside the sheet and reads the same profiles, so it shows what the
 * paste did to them.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { asSent } from '../../../model/payroll/short-names'
import { fakeScreen, fakeService } from '../../core/testing'
import { PasteProfilesSheet } from './paste-profiles-sheet'
import { newProfile, useProfiles } from './profile-edits'

test('a pasted month changes what people are usually paid, but makes its bonus nobody’s usual pay', async () => {
  fakeScreen()
  const { key: _key, ...rafi } = newProfile({ id: 'EMP-1', name: 'Rafi' })
  fakeService(() => ({ ok: true, data: { emps: [asSent({ ...rafi, rev: 1 } as never)] } }))
  const { result } = renderHook(useProfiles)
  await waitFor(() => expect(result.current.profiles).toHaveLength(1))
  render(<PasteProfilesSheet open onClose={() => {}} />)
  // Tabs part the name, an empty TIN, basic pay, bonus and house rent: 4500 and 4000 are the
  // bonuses that must not stay. Rafi is found by name, as his TIN is empty.
  fireEvent.change(screen.getByLabelText('Rows from Excel'), {
    target: { value: 'Rafi\t\t9000\t4500\t3000\nMasum\t\t8000\t4000\t2000' },
  })
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Add these people' })))
  const paid = result.current.profiles.map(({ name, amounts }) => [
    name,
    amounts.basic,
    Number(amounts.bonus),
    amounts.hra,
  ])
  expect(paid).toEqual([
    ['Masum', '8000', 0, '2000'],
    ['Rafi', '9000', 0, '3000'],
  ])
})
