import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { SearchField } from '../search-field'
import { DialogForm } from './dialog-form'
import { FormInput } from './form-entries'
import { FormModal } from './form-modal'

beforeEach(() => fakeScreen())

const noop = () => {}

test('Enter in a field saves once there is something to save, and never from a search', async () => {
  const save = vi.fn()
  const form = (disabled: boolean) => (
    <DialogForm busy={false} error="" disabled={disabled} onSave={save} onClose={noop}>
      <FormInput aria-label="Name" value="" onChange={noop} />
      <SearchField label="Find someone" value="" onChange={noop} />
    </DialogForm>
  )
  const { rerender } = render(form(true))
  await userEvent.type(screen.getByLabelText('Name'), '{Enter}')
  rerender(form(false))
  await userEvent.type(screen.getByLabelText('Find someone'), '{Enter}')
  expect(save).not.toHaveBeenCalled()
  await userEvent.type(screen.getByLabelText('Name'), '{Enter}')
  expect(save).toHaveBeenCalledOnce()
})

test('a dialog opened within a form saves itself alone', async () => {
  const saveOuter = vi.fn()
  const saveInner = vi.fn()
  render(
    <DialogForm busy={false} error="" label="Outer" onSave={saveOuter} onClose={noop}>
      <FormModal open onClose={noop} title="Within">
        <DialogForm busy={false} error="" label="Inner" onSave={saveInner} onClose={noop}>
          <p>Sure?</p>
        </DialogForm>
      </FormModal>
    </DialogForm>,
  )
  await userEvent.click(screen.getByRole('button', { name: 'Inner' }))
  expect(saveInner).toHaveBeenCalledOnce()
  expect(saveOuter).not.toHaveBeenCalled()
})
