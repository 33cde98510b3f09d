/*
 * Renders a comment that mentions a person with a hyphenated name, and checks that the whole name
 * ends up in one mark element.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { WorkPerson } from '../../../model/projects/work'
import { CommentText } from './comment-text'

test('whoever has a hyphen in their name is mentioned by all of it', () => {
  const person = { id: '1', name: 'Al-Amin Hossain' } as WorkPerson
  render(<CommentText text="Ask @Al-Amin Hossain first" people={[person]} />)
  expect(screen.getByText('@Al-Amin Hossain').tagName).toBe('MARK')
})
