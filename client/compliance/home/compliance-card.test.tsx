/*
 * Checks that a failed load shows its error and a way to retry.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fakeService } from '../../core/testing'
import { ComplianceCard } from './compliance-card'

// The card needs useApp only to navigate, so a go that does nothing lets it render without the app
// around it.
vi.mock('../../core/app-context', () => ({ useApp: () => ({ go() {} }) }))

test('filings that did not come are no endless wait', async () => {
  fakeService(() => ({ ok: false, code: 'error', error: 'The disk is full.' }))
  render(<ComplianceCard />)
  expect(await screen.findByText('The disk is full.')).toBeTruthy()
  expect(screen.getByRole('button', { name: 'Try again' })).toBeTruthy()
})
