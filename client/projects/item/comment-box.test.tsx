/*
 * Checks that a mention in the comment box can be picked without the pointer, with the real
 * component on a faked screen and service.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { bootOf, person } from '../lib/testing'
import { CommentBox } from './comment-box'

test('somebody is mentioned by keys alone, also of two with the same name', () => {
  fakeScreen()
  fakeService()
  // Both names match "rah", so the arrow has to move the mark from the first to the second before
  // Enter takes it.
  const people = [person('one', 'Rahim Uddin'), person('other', 'Rahim Ali')]
  const presence = { people: [], typing: vi.fn() }
  render(
    <CommentBox
      boot={bootOf({ people })}
      itemId="1"
      presence={presence}
      onSend={() => vi.fn()}
      reload={vi.fn()}
    />,
  )
  const box = screen.getByLabelText<HTMLTextAreaElement>('Comment')
  fireEvent.change(box, { target: { value: 'Ask @rah' } })
  fireEvent.keyDown(box, { key: 'ArrowDown' })
  fireEvent.keyDown(box, { key: 'Enter' })
  expect(box.value).toBe('Ask @Rahim Ali ')
  expect(screen.queryByRole('listbox')).toBeNull()
})
