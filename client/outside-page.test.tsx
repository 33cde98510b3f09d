/*
 * Checks that the outside page passes on the service's refusal when a link stops working after the
 * folder was already shown.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { fakeScreen, fakeService } from './core/testing'
import { OutsidePage } from './outside-page'

test('an auditor whose link was stopped while the page was open is told so', async () => {
  fakeScreen()
  const folder = { company: 'Meghna', as_of: '2026-11-30', files: 28, size: 2000, expires_at: '2026-12-30' }
  // Only the first look at the folder succeeds; whatever the download asks for next is refused.
  fakeService(({ fn }) =>
    fn === 'acc.audit.get'
      ? { ok: true, data: folder }
      : { ok: false, code: 'forbidden', error: 'This link doesn’t work any more.' },
  )
  render(<OutsidePage link="audit-folder" token="1.key" />)
  // The button gets up to 10 seconds to appear, well over the library's usual wait.
  fireEvent.click(await screen.findByRole('button', { name: 'Download the folder' }, { timeout: 10_000 }))
  expect(await screen.findByText('This link doesn’t work any more.')).toBeTruthy()
})
