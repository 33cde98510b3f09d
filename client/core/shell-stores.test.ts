import { afterEach, expect, test, vi } from 'vitest'
import { keepBannerClosed, readBannerClosed } from './closed-banner'
import { setToken } from './identity'
import { notifyKindOf } from './notify-kinds'
import { onboardingAllows } from './onboarding-lock'
import { isTypingTarget, peekLink, readPeekLink } from './peek-link'
import { forgetResult, recentResults, recentTexts, rememberSearch } from './recent-searches'
import { suggestEmail } from './sign-in-form'
import { takeWelcomeToken } from './sign-in-storage'
import { findTourAnchor, overlapArea, roundedRectPath } from './tour-anchors'
import { isYearReviewSeason, reviewYear } from './year-review'

afterEach(() => {
  document.body.innerHTML = ''
  vi.restoreAllMocks()
})

test.each([
  ['2026-11-30', false, 2026],
  ['2026-12-01', true, 2026],
  ['2027-01-07', true, 2026],
  ['2027-01-08', false, 2027],
])('on %s the year in review shows: %s, %i', (today, shows, year) => {
  expect([isYearReviewSeason(today), reviewYear(today)]).toEqual([shows, year])
})

test.each([
  ['time.leave', true],
  ['people.me', true],
  ['people.directory', false],
  ['timesheet', false],
  ['training.course', true],
  ['training.board', false],
])('a joiner may open %s: %s', (page, open) => {
  expect(onboardingAllows(page, { locked: true })).toBe(open)
  expect(onboardingAllows(page, { locked: false })).toBe(true)
})

test("recent searches are the latest eight, each once, and one person's; the texts go with the last result", () => {
  setToken('ayesha')
  for (const id of 'abcdefghi') rememberSearch({ page: 'people.profile', id }, 'x')
  rememberSearch({ page: 'people.profile', id: 'e' }, 'Salma ')
  rememberSearch({ page: 'people.profile', id: 'e' }, 'salma')
  expect(recentResults().map(({ id }) => id)).toEqual([...'eihgfdcb'])
  expect(recentTexts()).toEqual(['salma'])
  for (const id of 'eihgfdc') forgetResult({ page: 'people.profile', id })
  expect(recentTexts()).toEqual(['salma'])
  forgetResult({ page: 'people.profile', id: 'b' })
  expect(recentTexts()).toEqual([])
  rememberSearch({ page: 'people.profile', id: 'b' }, 'salma')
  setToken('karim')
  expect(recentResults()).toEqual([])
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
  expect(readPeekLink(name)).toEqual({ to: { page: 'people.profile', params: { id: 'p1' } }, touch: false })
  name.setAttribute('data-peek-to', '{broken')
  expect(readPeekLink(name)).toBeUndefined()
  expect(readPeekLink(document.body)).toBeUndefined()
})

test('keys are left to fields and dialogs', () => {
  document.body.innerHTML = '<input><button></button>'
  const [field, button] = document.body.children
  expect([field, button].map(isTypingTarget)).toEqual([true, false])
  document.body.insertAdjacentHTML('beforeend', '<div role="dialog" data-state="open" data-peek-panel></div>')
  expect(isTypingTarget(button)).toBe(false)
  document.body.insertAdjacentHTML('beforeend', '<div role="dialog" data-state="open"></div>')
  expect(isTypingTarget(button)).toBe(true)
})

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
  expect(takeWelcomeToken()).toBe('w1')
})

test('a tour points at the first anchor that can be seen', () => {
  document.body.innerHTML =
    '<div style="opacity: 0"><i data-tour="add"></i></div><i data-tour="add" id="seen"></i>'
  const box = { left: 0, top: 0, width: 10, height: 10 }
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([box] as unknown as DOMRectList)
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(box as DOMRect)
  vi.stubGlobal('CSS', { escape: (text: string) => text })
  expect(findTourAnchor({ at: 'add' })?.id).toBe('seen')
  expect(findTourAnchor({})).toBeUndefined()
})

test('the shapes of a tour', () => {
  const box = (left: number, top: number) => ({ left, top, width: 10, height: 10 })
  expect(overlapArea(box(0, 0), box(6, 8))).toBe(8)
  expect(overlapArea(box(0, 0), box(20, 0))).toBe(0)
  expect(roundedRectPath(0, 0, 40, 10, 12)).toMatch(/^M5 0h30a5 5 0 0 1 5 5v0/)
})

test('news of the team about a lead is a win', () => {
  const labels = [
    notifyKindOf('team', 'leads.lead?id=1'),
    notifyKindOf('team', 'people.profile'),
    notifyKindOf('security', 'notices?id=n1'),
    notifyKindOf('security', 'account'),
    notifyKindOf('odd'),
  ].map(({ label }) => label)
  expect(labels).toEqual(['Win', 'Team', 'Urgent', 'Security', 'Update'])
})
