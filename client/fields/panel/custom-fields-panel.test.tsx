/*
 * Drives the panel as a user would, by role and keyboard, against a fake service that holds one
 * record's values. Each test opens rows, types or presses, then compares what fields.set was sent
 * with what the panel shows. The values, the refusal and the role are shared variables that are
 * reset before each test, and a test changes them midway to alter the next answer.
 */
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import {
  BLANK_FIELD,
  type CustomFieldDef,
  type EntityFieldValues,
  type FieldValues,
} from '../../../model/fields/custom-field'
import type { RpcAnswer } from '../../../model/rpc'
import { fakeService } from '../../core/testing'
import { CustomFieldsPanel } from './custom-fields-panel'

const app = { role: 'member', allows: () => true, go: vi.fn() }
// The factory hands out a function that reads app when the panel is drawn, so a test can change
// app.role before it renders.
vi.mock('../../core/app-context', () => ({ useApp: () => app }))

const field = (id: string, more: Partial<CustomFieldDef> = {}): CustomFieldDef => ({
  ...BLANK_FIELD,
  id,
  label: id,
  ...more,
})

/**
 * One field for each way of editing. "Night work" is required where "Overtime" is not, and the
 * choices of "Shift" leave out "Evening", which the record holds.
 */
const defs = [
  field('Machine', { section: 'Work' }),
  field('Overtime', { type: 'bool' }),
  field('Night work', { type: 'bool', required: true }),
  field('Shift', { type: 'select', options: ['Morning', 'Night'] }),
  field('Skills', { type: 'multi', options: ['Cutting', 'Sewing', 'Packing'] }),
  field('Page', { type: 'link' }),
]

/** Holds one record's values, as the service does. */
let values: FieldValues
/**
 * While set, it answers each call, reads as well as saves.
 */
let refusal: RpcAnswer | undefined
let service: ReturnType<typeof fakeService>
beforeEach(() => {
  values = { Overtime: true, 'Night work': true, Shift: 'Evening', Skills: ['Packing'] }
  refusal = undefined
  app.role = 'member'
  service = fakeService(({ fn, args }) => {
    if (refusal) return refusal
    if (fn === 'fields.option.add') return { ok: true, data: { option: args[2] } }
    // A save carries the changed field alone, so it is merged over the values already held.
    if (fn === 'fields.set') values = { ...values, ...(args[2] as FieldValues) }
    return { ok: true, data: { defs, values, canEdit: true } satisfies EntityFieldValues }
  })
})

const open = async (name: string) =>
  userEvent.click(await screen.findByRole('button', { name: `Edit ${name}` }))
const sent = () => service.sent.filter(({ fn }) => fn === 'fields.set').map(({ args }) => args[2])
const show = () => render(<CustomFieldsPanel entity="person" id="rafi" />)

test('a value is typed where it stands; only what changed is sent, and the focus comes back', async () => {
  show()
  await open('Machine')
  // Spaces alone come to an empty value, the same as a value never set, so the row closes without
  // a call.
  await userEvent.keyboard('   {Enter}')
  expect(sent()).toEqual([])
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Edit Machine' }))
  // The first Enter presses the Edit button, which has the focus again; the second saves, and the
  // spaces around "Juki" are dropped.
  await userEvent.keyboard('{Enter} Juki {Enter}')
  expect(sent()).toEqual([{ Machine: 'Juki' }])
  expect(await screen.findByRole('img', { name: 'Saved' })).toBeTruthy()
  expect(screen.getByText('Juki')).toBeTruthy()
})

test('a press of Yes or No saves; only an optional answer is taken back by a second press', async () => {
  show()
  // Both fields already hold Yes. Pressing it again leaves the required one as it is, which sends
  // nothing, while the optional one becomes null.
  await open('Night work')
  await userEvent.click(screen.getByRole('radio', { name: 'Yes' }))
  await open('Overtime')
  await userEvent.click(screen.getByRole('radio', { name: 'Yes' }))
  expect(sent()).toEqual([{ Overtime: null }])
})

test('a choice that was dropped stays until another is picked; chips keep the order of the choices', async () => {
  show()
  await open('Shift')
  const select = screen.getByRole<HTMLSelectElement>('combobox')
  expect(select.selectedOptions[0]?.text).toBe('Evening (no longer a choice)')
  await userEvent.selectOptions(select, 'Night')
  await open('Skills')
  await userEvent.click(screen.getByRole('button', { name: 'Cutting' }))
  // "Packing" was stored and "Cutting" is pressed later, yet "Cutting" is sent first because it
  // stands first among the choices.
  await userEvent.keyboard('{Enter}')
  expect(sent()).toEqual([{ Shift: 'Night' }, { Skills: ['Cutting', 'Packing'] }])
})

test('People admins add a choice for everyone, and have it picked', async () => {
  app.role = 'admin'
  show()
  await open('Shift')
  await userEvent.selectOptions(screen.getByRole('combobox'), '+ Add your own choice…')
  await userEvent.keyboard('Late night{Enter}')
  // The choice is added by one call and picked by a second one after it, so the save has to be
  // waited for.
  await vi.waitFor(() => expect(sent()).toEqual([{ Shift: 'Late night' }]))
})

test('opening another row saves what was typed in the first, and waits where that is refused', async () => {
  show()
  await open('Machine')
  await userEvent.keyboard('Juki')
  await open('Page')
  expect(sent()).toEqual([{ Machine: 'Juki' }])
  await userEvent.keyboard('no page')
  // Set only now, so that "Machine" has been saved and the save of "Page" is refused. Opening
  // "Machine" waits for that save, and therefore the text box still belongs to "Page".
  refusal = { ok: false, code: 'error', error: 'Write a web address.' }
  await open('Machine')
  expect((await screen.findByRole('alert')).textContent).toBe('Write a web address.')
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('no page')
})

test('a refusal keeps what was typed', async () => {
  show()
  await open('Machine')
  refusal = { ok: false, code: 'error', error: 'This is too long.' }
  await userEvent.keyboard('Juki{Enter}')
  expect((await screen.findByRole('alert')).textContent).toBe('This is too long.')
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('Juki')
})

test('cancelled while it is being saved, a row closes and the late answer changes nothing', async () => {
  show()
  await open('Machine')
  // The test holds the answer back: Enter starts the save, Escape closes the row, and only then
  // does the service reply.
  let answer = (_: Response) => {}
  const late = new Promise<Response>(resolve => {
    answer = resolve
  })
  vi.stubGlobal('fetch', () => late)
  await userEvent.keyboard('Juki{Enter}{Escape}')
  expect(screen.queryByRole('textbox')).toBeNull()
  await act(async () =>
    answer(Response.json({ ok: true, data: { defs, values: { Machine: 'Juki' }, canEdit: true } })),
  )
  expect(screen.queryByText('Juki')).toBeNull()
  // The late answer has no value for "Shift", so "Evening" would be gone if it had replaced the
  // data.
  expect(screen.getByText('Evening')).toBeTruthy()
})

test('only addresses of web pages become links', async () => {
  // "Machine" is a text field, and findByRole fails on a second link, so this also proves that its
  // text is not made into one.
  values = { Page: 'https://www.shop.test/page/', Machine: 'javascript:alert(1)' }
  const { rerender } = show()
  const link = await screen.findByRole('link')
  expect([link.textContent, link.getAttribute('href')]).toEqual(['shop.test/page', values.Page])
  values = { Page: 'javascript:alert(1)' }
  // Another id gives the panel another key, so it starts afresh and reads the new values.
  rerender(<CustomFieldsPanel entity="person" id="lipi" />)
  expect(await screen.findByText('javascript:alert(1)')).toBeTruthy()
  expect(screen.queryByRole('link')).toBeNull()
})

test.each([
  ['forbidden', ''],
  ['notfound', ''],
  ['error', 'The service rests.'],
])('reading that fails with "%s" shows "%s"', async (code, shown) => {
  refusal = { ok: false, code, error: 'The service rests.' }
  const { container } = render(<CustomFieldsPanel entity="person" id={code} />)
  await vi.waitFor(() => expect(container.querySelector('[aria-busy]')).toBeNull())
  // An empty string stays empty, which means no panel at all; otherwise the title comes before the
  // message.
  expect(container.textContent).toBe(shown && `More details${shown}`)
})
