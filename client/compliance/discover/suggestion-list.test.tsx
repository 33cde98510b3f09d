import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import type { ResearchState, Suggestion } from '../../../model/compliance/suggestion'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { ComplianceContext } from '../data/use-compliance'
import { ComplianceOverlayHost } from '../overlays/compliance-overlay-host'
import type { ComplianceOverlay } from '../overlays/overlay'
import { SuggestionList } from './suggestion-list'

/**
 * Fills in just the fields this test needs; the cast hides that others are absent. The pending
 * state and the pack origin are what make the list offer a tick box.
 */
const ofPack = (id: string, title: string, due_rule: string) =>
  ({
    ...{ id, title, due_rule, repeats: 'Yearly', deadline: '', st: 'Pending', kind: 'Obligation' },
    ...{ origin: 'Industry pack · Pharmacy', authority: 'DGDA' },
  }) as Suggestion

/**
 * Keeps the overlay in state and draws its host beside the list, so a form that approving opens is
 * really shown.
 */
function Discover({ suggestions }: { suggestions: Suggestion[] }) {
  const [overlay, setOverlay] = useState<ComplianceOverlay>()
  const boot = { me: { id: 'p1', admin: true, perms: [] }, today: '2026-12-01' }
  const compliance = { boot: boot as unknown as ComplianceBoot, nameOf: () => '', openTask() {}, setOverlay }
  return (
    <ComplianceContext value={compliance}>
      <SuggestionList
        suggestions={suggestions}
        ai={{ canApprove: true } as ResearchState}
        onOpen={() => {}}
      />
      <ComplianceOverlayHost overlay={overlay} onClose={() => setOverlay(undefined)} />
    </ComplianceContext>
  )
}

test('licences of a pack are approved together, each with the day that its paper names', async () => {
  fakeScreen()
  const service = fakeService()
  // Reduces what was sent to pairs of id and rule, leaving out other calls.
  const approved = () =>
    service.sent.flatMap(({ args: [fn, id, given] }) =>
      fn === 'apiKxSuggApprove' ? [[id, (given as { rule: string }).rule]] : [],
    )
  const suggestions = [
    ofPack('s1', 'Drug licence', ''),
    ofPack('s2', 'Narcotics permit', ''),
    ofPack('s3', 'Membership', 'Y 06-30'),
  ]
  render(<Discover suggestions={suggestions} />, { wrapper: TooltipProvider })
  await userEvent.click(screen.getByRole('checkbox', { name: '3 from your industry pack' }))
  await userEvent.click(screen.getByRole('button', { name: 'Approve 3' }))
  // Two of the three still lack a day, so nothing is sent yet, not even the one that has its rule.
  expect(approved()).toEqual([])

  const drug = screen.getByRole('group', { name: 'Drug licence' })
  // The day is set in one go on the field in the group named after the licence. The expected rule
  // keeps month and day: 2027-03-15 becomes Y 03-15.
  fireEvent.change(drug.querySelector('input') as HTMLInputElement, { target: { value: '2027-03-15' } })
  await userEvent.click(await screen.findByRole('button', { name: 'Approve 2' }))
  // The permit still has no day and is left out, while the membership goes with the rule it came
  // with.
  await waitFor(() =>
    expect(approved()).toEqual([
      ['s1', 'Y 03-15'],
      ['s3', 'Y 06-30'],
    ]),
  )
})
