/*
 * Runs the hook that lets people add a choice of their own as a person meets it: in a dialog,
 * below a native select, with a toaster beside it. `Lead` keeps the choices and the picked one in
 * plain state, and is rendered anew before each test. The tests type and press keys, then read the
 * select, the editor and the toasts.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { FormModal } from './form-modal'
import { NativeSelect } from './native-select'
import { useAddOwnOption } from './use-add-own-option'

vi.mock('../backdrop/dither-halo', () => ({ DitherHalo: () => null }))

/**
 * Answers the text it was given, which then serves as the name and the value of the new option.
 */
const add = vi.fn(async (text: string) => text)
const select = () => screen.getByRole<HTMLSelectElement>('combobox')
const editor = () => screen.queryByRole<HTMLInputElement>('textbox', { name: 'New channel' })
const pickOwn = () => userEvent.selectOptions(select(), '+ Add your own channel…')

beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  add.mockClear()
  render(<Lead />)
})

test('a new choice is saved once it has two letters, and picked', async () => {
  await pickOwn()
  // `pick` answers true for the adding entry, so `setChannel` is skipped and the controlled select
  // still shows "Fair".
  expect(select().value).toBe('Fair')
  // " T" is trimmed to one letter, below the shortest length of two, so Enter saves nothing.
  await userEvent.keyboard(' T{Enter}')
  expect(add).not.toHaveBeenCalled()
  // The field now holds " Trade   show ": runs of spaces become one and the ends are trimmed
  // before it is saved.
  await userEvent.keyboard('rade   show {Enter}')
  expect(add).toHaveBeenCalledExactlyOnceWith('Trade show')
  await vi.waitFor(() => expect(editor()).toBeNull())
  expect(select().value).toBe('Trade show')
  expect(document.activeElement).toBe(select())
  expect(await screen.findByText(/^“Trade show” added\./)).toBeTruthy()
})

test('a refused choice stays to be changed; Escape leaves the dialog open', async () => {
  add.mockRejectedValueOnce(new Error('There is one like it.'))
  await pickOwn()
  await userEvent.keyboard('Fairs{Enter}')
  expect(await screen.findByText('There is one like it.')).toBeTruthy()
  // Only `close` empties the text, and a failed save doesn't reach it.
  expect(editor()?.value).toBe('Fairs')
  await userEvent.keyboard('{Escape}')
  expect(editor()).toBeNull()
  // Also shows that the dialog is still there, since `getByRole` throws when it finds no select.
  expect(select().value).toBe('Fair')
})

function Lead() {
  const [channels, setChannels] = useState(['Fair', 'Website'])
  const [channel, setChannel] = useState('Fair')
  const [open, setOpen] = useState(true)
  const own = useAddOwnOption({
    what: 'channel',
    add,
    onAdded: added => {
      // The list has to gain the new name along with the choice, as a select can't show a value it
      // has no option for.
      setChannels([...channels, added])
      setChannel(added)
    },
  })
  return (
    <>
      <FormModal open={open} onClose={() => setOpen(false)} title="Lead">
        <NativeSelect value={channel} onChange={value => own.pick(value) || setChannel(value)}>
          {channels.map(name => (
            <option key={name}>{name}</option>
          ))}
          {own.option}
        </NativeSelect>
        {own.editor}
      </FormModal>
      <Toaster />
    </>
  )
}
