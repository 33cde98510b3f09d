/*
 * Drives the choice of kind with the keyboard alone, as the browser's own radio buttons allow, and
 * finds each kind by its label and hint together.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import type { NoticeKind } from '../../../model/notices/notice'
import { KindChoice } from './kind-choice'

/**
 * `KindChoice` holds no state, so something has to feed the new kind back, or the checked radio
 * would never change.
 */
function Choice() {
  const [kind, setKind] = useState<NoticeKind>('general')
  return <KindChoice value={kind} onChange={setKind} />
}

test('each kind says what it is for, and the arrow keys go round them', async () => {
  render(<Choice />)
  await userEvent.tab()
  await userEvent.keyboard('{ArrowRight}')
  expect(screen.getByRole('radio', { checked: true })).toBe(
    screen.getByRole('radio', { name: /^Policy.*Rules people should know/ }),
  )
  // The first step goes back to General, where it began, and the second goes on round to Safety.
  await userEvent.keyboard('{ArrowLeft}{ArrowLeft}')
  expect(screen.getByRole('radio', { checked: true })).toBe(screen.getByRole('radio', { name: /^Safety/ }))
})
