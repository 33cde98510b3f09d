/*
 * Plays the industry step through with a fake service: three packs are picked, one of them is
 * refused, and the toasts and the call to `next` are checked.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { ChooseIndustry } from './choose-industry'
import type { WelcomeFlow } from './use-welcome'

/**
 * Id and name are the same, so the service can refuse by id what the toast must name.
 */
const pack = (name: string) => ({ id: name, name, segments: [], icon: '' })

test('three industries at most are added, and one that fails is named', async () => {
  fakeScreen()
  const next = vi.fn()
  const [success, error] = [vi.spyOn(toast, 'success'), vi.spyOn(toast, 'error')]
  fakeService(({ fn, args }) => {
    if (fn === 'packs.list')
      return { ok: true, data: { packs: ['Shop', 'Clinic', 'Travel', 'Food'].map(pack), chosen: [] } }
    if (args[0] === 'Clinic') return { ok: false, code: 'error', error: 'Not now.' }
    return { ok: true, data: { compliance: { added: 2 } } }
  })
  const flow = { next, choicesToMake: ['industry'], stages: ['industry'], stage: 'industry' }
  render(<ChooseIndustry flow={flow as unknown as WelcomeFlow} />)
  for (const name of ['Shop', 'Clinic', 'Travel'])
    await userEvent.click(await screen.findByRole('button', { name }))
  // Three are picked by now, so a fourth can't be.
  expect(screen.getByRole('button', { name: 'Food' })).toHaveProperty('disabled', true)
  await userEvent.click(screen.getByRole('button', { name: 'Continue' }))
  // `next` comes after both toasts, so waiting for it means they are out.
  await vi.waitFor(() => expect(next).toHaveBeenCalledOnce())
  // 2 for Shop and 2 for Travel; the refused Clinic adds none.
  expect(success.mock.lastCall?.[0]).toBe('4 filings and licences are ready for you to review in Compliance.')
  expect(error.mock.lastCall?.[0]).toContain('Clinic')
})
