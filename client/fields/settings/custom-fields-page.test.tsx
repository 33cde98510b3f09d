/*
 * Runs the settings page against a fake service that keeps the field lists of people and leads.
 * The tests edit through the form, then check the draft on screen, the unsaved mark and the list
 * that was sent. The lists and the role are set up again before each test, and a test that needs
 * another role sets it before it renders. Browser features that the page's widgets call are
 * replaced by inert ones.
 */
import { render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { BLANK_FIELD, type CustomFieldDef, type FieldEntity } from '../../../model/fields/custom-field'
import { AuthContext, type AuthSession } from '../../core/auth'
import { fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { CustomFieldsPage } from './custom-fields-page'

const app = { role: 'admin' }
vi.mock('../../core/app-context', () => ({ useApp: () => app }))
vi.mock('../../ui/backdrop/dither-halo', () => ({ DitherHalo: () => null }))

let defs: Record<FieldEntity, CustomFieldDef[]>
let service: ReturnType<typeof fakeService>
beforeEach(() => {
  app.role = 'admin'
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
  // a wide screen
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: query.includes('min-width'),
    addEventListener() {},
    removeEventListener() {},
  }))
  Element.prototype.setPointerCapture = () => {}
  // Two lead fields are already listed, which is as many as may be, so the test of that limit
  // starts at it.
  defs = {
    person: [saved('Shift')],
    lead: [saved('Area', { listed: true }), saved('Source', { listed: true })],
  }
  service = fakeService(({ fn, args }) => {
    const [entity, list] = args as [FieldEntity, CustomFieldDef[]]
    // A save sends the whole list of one kind of record. A field without an id is new and gets
    // one, such as "id of Size"; the others keep theirs.
    if (fn === 'fields.save')
      defs[entity] = list.map(field => ({ ...field, id: field.id || `id of ${field.label}` }))
    return { ok: true, data: { defs: defs[entity] } }
  })
})

const saved = (label: string, more: Partial<CustomFieldDef> = {}) => ({
  ...BLANK_FIELD,
  id: label,
  label,
  ...more,
})

async function open() {
  // Just the part of the session that lists the kinds of record, here people and leads.
  const session = { boot: { fields: ['person', 'lead'] } } as unknown as AuthSession
  render(
    <AuthContext value={session}>
      <TooltipProvider>
        <CustomFieldsPage />
        <Toaster />
      </TooltipProvider>
    </AuthContext>,
  )
  // Waits for the fields to be read; before that there is nothing to press.
  await screen.findByRole('heading', { name: 'On every person' })
}
/**
 * Takes the first match, since several buttons can carry the same name.
 */
const press = (name: string | RegExp) =>
  userEvent.click(screen.getAllByRole('button', { name })[0] as HTMLElement)
/**
 * Looked up at each call, because another field or a save can replace the form.
 */
const form = () => within(screen.getByRole('region', { name: 'Edit field' }))

async function add(type: RegExp, label: string) {
  await press('Add a field')
  await userEvent.click(within(screen.getByRole('dialog')).getByRole('button', { name: type }))
  await userEvent.type(form().getByRole('textbox', { name: 'Field name' }), label)
}

test('a new field is named, saved with the whole list, and stays open under its new id', async () => {
  await open()
  // Clashes with "Shift" although case and outer spaces differ.
  await add(/^Dropdown/, ' shift ')
  await press('Save')
  expect((await form().findByRole('alert')).textContent).toBe('Another field is already called "shift".')
  // Ctrl+A selects the refused name, so that "Size" replaces it instead of being added to it.
  await userEvent.type(form().getByRole('textbox', { name: 'Field name' }), '{Control>}a{/Control}Size')
  await press('Save')
  expect(await form().findByText('Add at least one choice.')).toBeTruthy()
  // Both refusals, for the name and for the choices, come before any save is sent.
  expect(service.sent.some(({ fn }) => fn === 'fields.save')).toBe(false)

  await userEvent.click(form().getByRole('textbox', { name: 'Choices' }))
  // Two lines as copied from a table; the form makes them "M, L", and Enter adds both choices.
  await userEvent.paste('M\r\nL\r\n')
  await userEvent.keyboard('{Enter}')
  await press('Save')
  expect(await form().findByText('Type is fixed')).toBeTruthy()
  const size = { ...BLANK_FIELD, label: 'Size', type: 'select', options: ['M', 'L'] }
  // The unchanged "Shift" is sent along, and "Size" still has the blank id, as it was not saved
  // before.
  expect(service.sent.at(-1)?.args).toEqual(['person', [saved('Shift'), size]])
  expect(screen.queryByText('You have unsaved changes')).toBeNull()
})

test('each kind of record keeps its draft; the other tab tells of unsaved changes', async () => {
  await open()
  await add(/^Short text/, 'Machine')
  await userEvent.click(screen.getByRole('tab', { name: /Leads/ }))
  // The notice speaks for the open tab alone; the draft for people is told of in the name of its
  // tab.
  expect(screen.queryByText('You have unsaved changes')).toBeNull()
  await userEvent.click(screen.getByRole('tab', { name: /People.*unsaved changes/ }))
  expect(screen.getByRole('button', { name: /^Machine/ })).toBeTruthy()
  await press('Undo')
  expect(screen.queryByRole('button', { name: /^Machine/ })).toBeNull()
})

test('two lead fields show in lists; a third has to wait until one is switched off', async () => {
  await open()
  await userEvent.click(screen.getByRole('tab', { name: /Leads/ }))
  await add(/^Money/, 'Budget')
  // A function, as the switch belongs to whichever field is open at that moment.
  const inLists = () => form().getByRole<HTMLButtonElement>('switch', { name: 'Show on the leads list' })
  expect(inLists().disabled).toBe(true)
  await press(/^Area/)
  // Switching "Area" off frees a place in the draft at once, without a save in between.
  await userEvent.click(inLists())
  await press(/^Budget/)
  expect(inLists().disabled).toBe(false)
})

test('an archived field comes back with Undo, and with Restore', async () => {
  await open()
  await press(/^Shift/)
  await press('Archive')
  expect(await screen.findByText('Archived "Shift". Its values are kept.')).toBeTruthy()
  // Two buttons are called Undo by now, one in the notice of unsaved changes and one in the toast.
  // The toast is a list item, which tells them apart.
  await userEvent.click(
    screen.getAllByRole('button', { name: 'Undo' }).find(button => button.closest('li')) as HTMLElement,
  )
  // Undoing brings the draft back to what is saved, so nothing counts as changed.
  expect(screen.queryByText('You have unsaved changes')).toBeNull()
  await press(/^Shift/)
  await press('Archive')
  await press(/^Archived/)
  await press('Restore Shift')
  // Restoring also opens the field in the form.
  expect(form().getByRole<HTMLInputElement>('textbox', { name: 'Field name' }).value).toBe('Shift')
})

test('nobody else sees the page or reads the fields', async () => {
  app.role = 'manager'
  render(<CustomFieldsPage />)
  expect(screen.getByText('Only owners and the People admin can change custom fields')).toBeTruthy()
  // Hiding the page is not enough: the role has to be checked before the fields are asked for.
  expect(service.sent).toEqual([])
})
