/*
 * Tests the marks within a line at two levels: `inlinePieces` on single lines, then `ReplyText` in
 * the DOM while a link arrives bit by bit. The second test rerenders one mounted component, as
 * happens with a growing text, and ends with a click on the whole link.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { inlinePieces } from './inline-pieces'
import { ReplyText } from './reply-text'

// The web address and the uppercase `TASK` both miss the link pattern, which wants lowercase
// letters, a colon and then no slash, so they stay as written.
test.each([
  ['Ask **Rahim** or `HR`, *if you like*', 'Ask |bold:Rahim| or |code:HR|, |aside:if you like'],
  ['stray ** and ` marks*', 'stray  and  marks'],
  ['6 * 4 = 24, 6*4*3 = 72', '6 * 4 = 24, 6*4*3 = 72'],
  ['See [the *plan*](task:7.a-b) **now**', 'See |link:the plan| |bold:now'],
  ['[mail](https://example.org) [no](TASK:1)', '[mail](https://example.org) [no](TASK:1)'],
  ['<b>Rahim</b>', '<b>Rahim</b>'],
])('the marks of %s', (line, pieces) => {
  const read = inlinePieces(line).map(({ kind, text }) => (kind === 'text' ? text : `${kind}:${text}`))
  expect(read.join('|')).toBe(pieces)
})

test('a link opens its page once it is whole and known, and never shows half of itself', async () => {
  // Only `task:7` is known; `task:8` below has no entry and must not become a link.
  const links = { 'task:7': { page: 'projects', params: { id: '7' } } }
  const onOpen = vi.fn()
  const { container, rerender } = render(<ReplyText text="" typing />)
  for (const text of [
    'See [',
    'See [the pl',
    'See [the plan]',
    'See [the plan](',
    'See **[the plan](task:',
  ]) {
    rerender(<ReplyText text={text} typing links={links} onOpen={onOpen} />)
    // For the last text the half link is undone first, which leaves `See **the plan`; the
    // asterisks without a partner are then dropped too.
    expect(container.textContent).toMatch(/^See( the pl(an)?)?$/)
    expect(screen.queryByRole('link')).toBeNull()
  }

  rerender(<ReplyText text="See **[the plan](task:7)** or [another](task:8)" links={links} onOpen={onOpen} />)
  expect(container.querySelector('b')).toBeNull()
  await userEvent.click(screen.getByTitle('Open the plan'))
  expect(onOpen).toHaveBeenCalledExactlyOnceWith(links['task:7'])
  // a link flows with the text around it, and also opens beside the app
  expect(screen.getAllByRole<HTMLAnchorElement>('link').map(({ search }) => search)).toEqual([
    '?go=projects&id=7',
  ])
})
