/*
 * Checks the pages of a paper from outside, by the roles, names and text that a reader would find.
 * The first test takes a failed font through the retry and then changes the paper in place; the
 * second asks for the layout meant for reading on a phone. Screen and fonts are faked before each
 * test.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { type Block, mm, type Paper } from '../../../model/papers/paper'
import { fakeFonts, fakeScreen } from '../../core/testing'
// with all its fonts it takes long to load on a busy machine
import './lay-out-here'
import { PaperPages } from './paper-pages'

beforeEach(() => {
  fakeScreen()
  fakeFonts()
})

/**
 * A page break goes before each text but the first, so two texts give three blocks: text, break,
 * text.
 */
const paperOf = (...texts: string[]): Paper => ({
  title: 'Offer',
  look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
  margins: { left: mm(25), right: mm(25), top: mm(43), bottom: mm(34) },
  blocks: texts.flatMap((text, place): Block[] => [
    ...(place ? [{ kind: 'newPage' as const }] : []),
    { kind: 'text', runs: [{ text }] },
  ]),
})

test('a font that did not come can be asked for again, and pages follow what is written', async () => {
  // Only the first load fails, so the one started by the button goes through.
  vi.spyOn(FontFace.prototype, 'load').mockRejectedValueOnce(new Error('offline'))
  const { rerender } = render(<PaperPages paper={paperOf('We offer you a place.')} />)
  await userEvent.click(await screen.findByRole('button', { name: /try again/i }))
  expect(await screen.findByText('We offer you a place.')).toBeTruthy()
  expect(screen.getByRole('document', { name: 'Offer, page 1 of 1' })).toBeTruthy()

  // The same component gets a new paper, which now needs two pages and a second script.
  rerender(<PaperPages paper={paperOf('We offer you the place.', 'আপনাকে স্বাগতম')} />)
  expect(await screen.findByText('আপনাকে স্বাগতম')).toBeTruthy()
  expect(screen.getAllByRole('document')).toHaveLength(2)
  expect(screen.queryByText('We offer you a place.')).toBeNull()
})

test('on a phone a paper of several pages is one, in large letters', async () => {
  render(<PaperPages paper={paperOf('We offer you a place.', 'You begin in July.')} isToRead />)
  const page = await screen.findByRole('document', { name: 'Offer, page 1 of 1' })
  // The break is gone in this layout, so both texts stand in one document, back to back.
  expect(page.textContent).toBe('We offer you a place.You begin in July.')
  // A viewBox reads `0 0 width height`; the first two numbers are skipped.
  const [, , width = 0, height = 0] = page.getAttribute('viewBox')?.split(' ').map(Number) ?? []
  expect(width).toBeLessThan(300)
  expect(height).toBeGreaterThan(40)
  expect(height).toBeLessThan(100)
})
