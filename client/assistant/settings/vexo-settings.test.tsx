/*
 * Runs the whole settings page against a fake service that keeps the settings in a variable, so
 * that loading, saving and clashing saves play out in turn. The open helper renders the page and
 * returns what the tests steer and check: the saves sent, a list of refusals to come, and the
 * refreshBoot mock. Fields are found by their labels, as a user would find them.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { VexoCompanySettings, VexoSettingsAnswer } from '../../../model/assistant/settings'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService, fakeVexo } from '../../core/testing'
import { VexoContext } from '../../core/vexo'
import { TooltipProvider } from '../../ui/tooltip'
import { VexoSettings } from './vexo-settings'

// Without clearing, a test could be given answers read in the one before.
beforeEach(() => {
  fakeScreen()
  clearReadCache()
})

const rule = { mode: 'act', capUsd: 5 } as const
/**
 * The revision starts at 3 and the fake service adds one at each save and each clash, so the
 * revisions expected below count from here.
 */
const stored: VexoCompanySettings = {
  ...{ on: true, capUsd: 100, engine: 'small', rev: 3 },
  roles: { owner: rule, admin: rule, manager: rule, member: rule, guest: rule },
}
const month = { usd: 1, questions: 2, threads: 1, people: 1, errors: 0, fallbacks: 0, input: 0, output: 0 }
/**
 * No engines are listed, so the model choice stays away unless a test gives some.
 */
const answer: VexoSettingsAnswer = {
  ...{ company: stored, canEdit: true, ready: true, maxCompanyUsd: 500, engines: [], inUse: 'small' },
  usage: {
    month,
    days: [],
    roles: [],
    people: [],
    users: [],
    recent: [],
    actions: [],
    hasMoreActions: false,
  },
}

/** The page before a service that holds these settings, and keeps what is saved. */
async function open(given: Partial<VexoSettingsAnswer> = {}) {
  let company = stored
  // Each save takes one code off the list and fails with it; while the list is empty, saves
  // succeed.
  const refusals: string[] = []
  const service = fakeService(({ fn, args }) => {
    if (fn === 'people.access.actions') return { ok: true, data: { areas: [] } }
    // What a test gives is spread last and wins over the kept settings. A company given this way
    // would no longer follow what is saved.
    if (fn === 'vexo.settings')
      return { ok: true, data: { ...answer, company, inUse: company.engine, ...given } }
    const refusal = refusals.pop()
    if (refusal) {
      // somebody else was quicker
      company = { ...company, capUsd: 60, rev: company.rev + 1 }
      return { ok: false, code: refusal, error: 'Look at them again.' }
    }
    // Merges the change into what is kept, so { on: false } leaves the rest alone. The revision
    // counts on from the kept one, whatever was sent.
    const [change] = args as [Partial<VexoCompanySettings>]
    company = { ...company, ...change, rev: company.rev + 1 }
    return { ok: true, data: company }
  })
  const refreshBoot = vi.fn()
  render(
    <VexoContext value={fakeVexo({ refreshBoot })}>
      <TooltipProvider>
        <VexoSettings />
      </TooltipProvider>
    </VexoContext>,
  )
  // Waits until the settings have loaded, so that tests can look for fields right away.
  await screen.findByText('What Vexo may do, by level')
  // A function, so that it reads the calls sent up to the moment of the check. Refused saves are
  // among them.
  const saved = () => service.sent.filter(({ fn }) => fn === 'vexo.settings.save').map(({ args }) => args[0])
  return { saved, refusals, refreshBoot }
}

const members = () =>
  screen.getByLabelText<HTMLInputElement>('Monthly allowance per person, Members, in US dollars')
const companyCap = () => screen.getByLabelText<HTMLInputElement>(/Company allowance/)
const save = () => screen.getByRole('button', { name: 'Save changes' })

async function retype(field: HTMLElement, text: string) {
  await userEvent.clear(field)
  await userEvent.type(field, text)
}

test('the switch changes nothing else, and leaves what is typed to be saved', async () => {
  const { saved, refreshBoot } = await open()
  await retype(members(), '7')
  await userEvent.click(screen.getByRole('switch'))
  await screen.findByText(/Vexo is off for your company/)
  // Checked before the save below, which calls it once more.
  expect(refreshBoot).toHaveBeenCalledOnce()
  expect(members().value).toBe('7')

  await userEvent.click(save())
  // The button turns disabled again once the edits are cleared, which happens after the service
  // has answered.
  await vi.waitFor(() => expect(save().getAttribute('aria-disabled')).toBe('true'))
  const roles = { ...stored.roles, member: { mode: 'act', capUsd: 7 } }
  // The switch sends its one field and brings the revision from 3 to 4. The full save then carries
  // 4 and on: false, which shows that the page took over the answer to the switch and kept the
  // typed 7 apart from it.
  expect(saved()).toEqual([{ on: false }, { ...stored, on: false, rev: 4, roles }])
})

test('another model and a higher allowance count at once', async () => {
  const engines = ['small', 'large'].map(id => ({
    ...{ id, name: id, maker: '', about: '', best: false, available: true, perQuestion: 0.01 },
    price: { input: 1, output: 2 },
  }))
  const { refreshBoot } = await open({ engines })
  await userEvent.click(screen.getByText(/^Advanced/))
  await userEvent.click(screen.getByRole('radio', { name: /large/ }))
  // The model choice brings a save button of its own besides the page's. Both save the same edits,
  // so the first will do.
  await userEvent.click(screen.getAllByRole('button', { name: 'Save changes' })[0] as HTMLElement)
  // The answer to a save doesn't say which model is in use, so this mark moves only after the page
  // has loaded the settings again.
  await screen.findByRole('radio', { name: /large.*In use/ })
  expect(refreshBoot).toHaveBeenCalledOnce()
})

test('after somebody else saved, their changes show and mine can be saved on top', async () => {
  const { saved, refusals } = await open()
  await retype(members(), '7')
  refusals.push('stale')
  await userEvent.click(save())
  // The refused save set the allowance to 60 and the revision to 4; seeing 60 means the page has
  // loaded them. Saving again before that would send the old revision.
  await vi.waitFor(() => expect(companyCap().value).toBe('60'))
  expect(members().value).toBe('7')
  await userEvent.click(save())
  await vi.waitFor(() => expect(saved()).toHaveLength(2))
  expect(saved()[1]).toMatchObject({ capUsd: 60, rev: 4, roles: { member: { capUsd: 7 } } })
})

test('who may not edit sees all of it and can change nothing', async () => {
  await open({ canEdit: false })
  screen.getByText('On for the company')
  expect(screen.queryByRole('switch')).toBeNull()
  expect(screen.queryByRole('button', { name: 'Save changes' })).toBeNull()
  // getAllByRole fails when it finds no radio, so the check can't pass for want of them.
  const controls = [members(), companyCap(), ...screen.getAllByRole<HTMLButtonElement>('radio')]
  expect(controls.every(({ disabled }) => disabled)).toBe(true)
})

test('without a model there is no talk of dollars', async () => {
  // The shared answer has $1 of spend in it, so it is set to 0 here.
  await open({ usage: { ...answer.usage, month: { ...month, usd: 0 } } })
  screen.getByText('Who uses it')
  // textContent takes in text hidden by styles too, so a dollar sign that is merely out of sight
  // also fails the test.
  expect(document.body.textContent).not.toContain('$')
  expect(screen.queryByText(/Advanced/)).toBeNull()
})
