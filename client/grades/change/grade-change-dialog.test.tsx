/*
 * Tests the promotion dialog from the service's draft to the proposal it sends. The opening helper
 * fakes both calls, renders the dialog and hands back a spy that receives the proposal. The tests
 * cover approving at once with a title of one's own, proposing without an amount, and a reason
 * that blocks sending.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { GradeChangeDraft } from '../../../model/grades/grade-change'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { GradeChangeDialog } from './grade-change-dialog'

/**
 * The figures agree with each other: 30,000 plus 6,000 is 36,000, a rise of 20 percent, inside the
 * band of 35,000 to 50,000.
 */
const draft: GradeChangeDraft = {
  from: { level: 'S2', title: 'Officer', track: 'Staff', since: '2025-01-01', gross: 30_000, basic: 18_000 },
  to: {
    level: 'S3',
    levelTitle: 'Senior officer',
    track: 'Staff',
    rank: 3,
    of: 3,
    band: { basis: 'gross', min: 35_000, max: 50_000 },
  },
  levels: [
    {
      track: 'Staff',
      levels: [
        { code: 'S2', title: 'Officer', current: true },
        { code: 'S3', title: 'Senior officer', current: false },
      ],
    },
  ],
  title: 'Senior officer',
  seen: 'entry1',
  needsApproval: false,
  pay: {
    gross: 36_000,
    basic: 21_600,
    delta: 6_000,
    pctUp: 20,
    inBand: true,
    rule: 'The bottom of the band',
    split: [],
    linked: null,
    checks: [],
  },
  scheduled: '',
  backdated: '',
  why: '',
  letter: { name: 'Promotion letter', own: false },
}

/** Opens the dialog for somebody, with what the service works out, and tells what is proposed in the end. */
function open(changes: Partial<GradeChangeDraft> = {}) {
  fakeScreen()
  const proposed = vi.fn()
  fakeService(({ fn, args }) => {
    // Changes are merged at the top level only, so a test that alters the pay has to spread
    // draft.pay itself.
    if (fn === 'grades.change.draft') return { ok: true, data: { ...draft, ...changes } }
    // Whatever isn't a request for a draft is taken as the proposal. Its first argument is the
    // person's id, and the second holds the values to check.
    proposed(args[1])
    return { ok: true, data: { status: 'approved', grade: {} } }
  })
  render(
    <GradeChangeDialog
      open
      person={{ id: 'p7', name: 'Nadia Islam' }}
      kind="promotion"
      onClose={() => {}}
      onDone={() => {}}
    />,
    { wrapper: TooltipProvider },
  )
  return proposed
}

test('whoever approves at once approves the pay that stands there, and their own title stays', async () => {
  // No amount is typed and no level picked, so 36,000 and S3 must come from the draft, while the
  // typed title replaces the draft's.
  const proposed = open()
  const title = await screen.findByDisplayValue('Senior officer')
  await userEvent.clear(title)
  await userEvent.type(title, 'Line chief')
  await userEvent.click(await screen.findByRole('button', { name: 'Approve promotion' }))
  expect(proposed).toHaveBeenCalledWith(
    expect.objectContaining({ level: 'S3', gross: 36_000, title: 'Line chief', seen: 'entry1' }),
  )
})

test('a proposal carries no amount', async () => {
  // The service gives this viewer no amounts, and the proposal must say null rather than leave the
  // gross out.
  const proposed = open({ needsApproval: true, pay: { ...draft.pay, gross: null, basic: null } as never })
  await userEvent.click(await screen.findByRole('button', { name: 'Send for approval' }))
  expect(proposed).toHaveBeenCalledWith(expect.objectContaining({ level: 'S3', gross: null }))
})

test('what speaks against a change keeps it from being sent', async () => {
  // A text in why makes the form not ready, although the draft itself arrived without an error.
  open({ why: 'A change already waits for them.' })
  await screen.findByText('A change already waits for them.')
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Approve promotion' }).disabled).toBe(true)
})
