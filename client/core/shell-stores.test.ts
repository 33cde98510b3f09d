/*
 * Checks what the client keeps or reads by itself: season dates, a closed banner, link attributes,
 * a typed address and a token. The tests share one document, address and storage, and only the
 * body is emptied between them.
 */
import { afterEach, expect, test } from 'vitest'
import { keepBannerClosed, readBannerClosed } from './closed-banner'
import { peekLink, peekTargetOf } from './peek-link'
import { suggestEmail } from './sign-in-form'
import { takeWelcomeToken } from './sign-in-storage'
import { reviewYear, yearReviewSeason } from './year-review'

afterEach(() => {
  document.body.innerHTML = ''
})

// Both ends of the season count, 1 December and 7 January. In those January days the year told of
// is still the one before; from 8 January on it is the new one.
test.each([
  ['2026-11-30', false, 2026],
  ['2026-12-01', true, 2026],
  ['2027-01-07', true, 2026],
  ['2027-01-08', false, 2027],
])('on %s the year in review shows: %s, %i', (today, shows, year) => {
  expect([yearReviewSeason(today), reviewYear(today)]).toEqual([shows, year])
})

test('a closed announcement stays closed for whoever closed it', () => {
  keepBannerClosed('Ayesha@Meghna.test', 'a1')
  expect([readBannerClosed('ayesha@meghna.test'), readBannerClosed('karim@meghna.test')]).toEqual(['a1', ''])
})

test('an element leads to the page it, or one around it, names', () => {
  const card = document.body.appendChild(document.createElement('div'))
  const name = card.appendChild(document.createElement('b'))
  const link = peekLink('people.profile', { id: 'p1' }, { touch: false })
  for (const [attribute, value] of Object.entries(link)) card.setAttribute(attribute, value)
  expect(peekTargetOf(name)).toEqual({ to: { page: 'people.profile', params: { id: 'p1' } }, touch: false })
  // The nearest element that carries the attribute decides: a broken value gives nothing, though
  // the card around it holds a good one.
  name.setAttribute('data-peek-to', '{broken')
  expect(peekTargetOf(name)).toBeUndefined()
  expect(peekTargetOf(document.body)).toBeUndefined()
})

// With two @ signs the pattern fails, so the domain stays empty and is in no list of slips.
test.each([
  [' Rahim@GMIAL.com ', 'rahim@gmail.com'],
  ['rahim@gmail.com', undefined],
  ['rahim@home@gmial.com', undefined],
])('for "%s" it suggests %s', (typed, suggested) => {
  expect(suggestEmail(typed)).toBe(suggested)
})

test("an invitation's token leaves the address and is still found", () => {
  history.replaceState({ page: 'home' }, '', '/?welcome=w1&go=home#top')
  expect(takeWelcomeToken()).toBe('w1')
  expect(location.href).toMatch(/\/\?go=home#top$/)
  // The address has no token any more, so this second answer comes from the tab's storage.
  expect(takeWelcomeToken()).toBe('w1')
})
