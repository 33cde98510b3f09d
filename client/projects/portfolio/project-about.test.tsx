/*
 * Walks one edit through a failed and then a successful save, while the project's text changes
 * from outside both before and during the edit. The rich editor is replaced by a plain word, so
 * its presence on screen shows whether editing is still open.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { ProjectAbout } from './project-about'

vi.mock('../../ui/rich/lazy-rich-editor', () => ({ LazyRichEditor: () => <p>Editor</p> }))

test('editing begins with the text as it is now, and ends only once that is saved', async () => {
  // The first save is refused and the second accepted; further ones would be accepted too.
  const answers = [false, true]
  const save = vi.fn(async () => answers.shift() ?? true)
  const about = (text: string) => (
    <ProjectAbout project={{ doc: textToRichDoc(text), about: '', canManage: true }} onSave={save} />
  )
  const { rerender } = render(about('Old'))
  rerender(about('New'))
  await userEvent.click(screen.getByText('Edit'))
  await userEvent.click(screen.getByText('Save'))
  expect(save).toHaveBeenCalledWith(textToRichDoc('New'))
  expect(screen.getByText('Editor')).toBeTruthy()
  rerender(about('New, by a colleague'))
  await userEvent.click(screen.getByText('Save'))
  // The draft itself was never touched, so merging it with the colleague's newer text must yield
  // that newer text, not the "New" that editing began with.
  expect(save).toHaveBeenLastCalledWith(textToRichDoc('New, by a colleague'))
  expect(screen.queryByText('Editor')).toBeNull()
})
