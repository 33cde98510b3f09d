/*
 * Runs the whole tab against a fake service to check two rules of saving. An emptied amount must
 * not be sent, and a save based on outdated settings must not undo what somebody else saved. The
 * steps build on each other: the amount emptied first is the one typed anew and saved at the end.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import type { VexoOpsReport, VexoPlatform } from '../../../model/operator/vexo'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { VexoOpsTab } from './vexo-ops-tab'

/**
 * The `rev` of 3 is what the fake service compares on a save.
 */
const stored: VexoPlatform = {
  ...{ on: true, model: 'large', fallback: 'small', quick: '', smart: true, openTo: 'everyone', allow: [] },
  offers: true,
  research: { monthly: 5000, perPersonDay: 20 },
  ...{ monthCapUsd: 100, companyCapUsd: 50, prices: { large: { input: 1, output: 2 } }, rev: 3 },
}
/**
 * $90 spent against the ceiling of 100 gives the 90% that the meter is expected to read.
 */
const totals = { usd: 90, questions: 9, calls: 18, companies: 1, people: 1, input: 1, output: 1 }
const report: VexoOpsReport = {
  models: ['large', 'small'].map(id => ({ id, name: id, provider: 'AI' })),
  month: { ...totals, fallbacks: 0, errors: 0, searches: 0 },
  thisMonth: { usd: 90, searches: 0 },
  searchesWeb: false,
  all: [{ id: '1', name: 'Meghna Trading' }],
  byModel: { models: [], days: [], kinds: [] },
  ...{ days: [], companies: [], people: [], recent: [], errors: [], platform: stored },
}

test('an emptied amount is never saved as 0, and what others saved meanwhile stays', async () => {
  fakeScreen()
  // Plays the server's stored settings. The test replaces it directly to act as a second operator.
  let platform = stored
  const service = fakeService(({ fn, args }) => {
    if (fn === 'vexo.ops') return { ok: true, data: { ...report, platform } }
    const [change] = args as [VexoPlatform]
    // A save has to carry the current `rev`, and each accepted one raises it by 1.
    if (change.rev !== platform.rev) return { ok: false, code: 'stale', error: 'Look at them again.' }
    platform = { ...change, rev: change.rev + 1 }
    return { ok: true, data: platform }
  })
  render(
    <TooltipProvider>
      <VexoOpsTab />
    </TooltipProvider>,
  )
  const ceiling = await screen.findByLabelText('VexoKX ceiling a month ($)')
  const save = screen.getByRole('button', { name: 'Save' })
  expect(screen.getByRole('meter')).toHaveProperty('ariaValueText', '$90 of $100 · 90%')

  await userEvent.clear(ceiling)
  await userEvent.click(save)
  expect(screen.getByText('Write an amount, or 0.')).toBeTruthy()
  // The click on Save had no effect, because a draft with a missing value can't be saved.
  expect(service.sent.filter(({ fn }) => fn === 'vexo.ops.save')).toEqual([])

  // somebody else stops the assistant for everyone
  platform = { ...stored, on: false, rev: 4 }
  await userEvent.type(ceiling, '200')
  // Sends `rev` 3 while the service is at 4, so it is refused as stale and the settings are loaded
  // again.
  await userEvent.click(save)
  // Waits for the reload. The draft now has `on: false` and `rev` 4 from the other save, with the
  // typed 200 still on top.
  await screen.findByText('Vexo off (kill switch)')
  await userEvent.click(save)
  // The second save is accepted: the assistant stays off, the ceiling is 200 and `rev` goes from 4
  // to 5.
  await expect.poll(() => platform).toMatchObject({ on: false, monthCapUsd: 200, rev: 5 })
})
