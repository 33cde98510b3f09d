/*
 * Drives the letter setup through what is on the screen: finding a letter, leaving a template with
 * unsaved text, and choosing a picture for the letterhead. The library and audience are shared
 * fixtures. The service is faked afresh before each test and answers docs.audience with that
 * audience and other calls with an empty object.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeFonts, fakeScreen, fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { TemplateList } from '../templates/template-list'
import { audience, library } from '../testing'
import { LetterTemplateList } from './letter-template-list'
import { LetterheadSettings } from './letterhead/letterhead-settings'

beforeEach(() => {
  fakeScreen()
  fakeFonts()
  fakeService(({ fn }) => ({ ok: true, data: fn === 'docs.audience' ? audience : {} }))
})

test('only letters that somebody may issue are offered, found by name and by what they are for', () => {
  const pick = vi.fn()
  render(<TemplateList {...library} onPick={pick} />)
  const names = () => screen.queryAllByRole('button', { pressed: false }).map(one => one.textContent)
  // Compares the complete list, so one letter too many fails as well. Name and description run
  // together because they are the text of one button.
  expect(names()).toEqual(['Travel NOCFor an Embassy'])
  const search = screen.getByRole('searchbox', { name: 'Find a letter' })
  // The word is in the description, not in the name, and in another case than there, so this
  // covers both.
  fireEvent.change(search, { target: { value: 'EMBASSY' } })
  fireEvent.click(screen.getByText('Travel NOC'))
  expect(pick).toHaveBeenCalledWith(library.templates[0])
  fireEvent.change(search, { target: { value: 'termination' } })
  expect(screen.getByText('No letter matches. Try another word, or write your own.')).toBeTruthy()
})

test('what was typed into a template goes only when somebody says so', async () => {
  // Answers no to the question at first, so the editor has to stay open.
  const answer = vi.fn(async () => false)
  setAskHost(answer)
  render(<LetterTemplateList library={library} onChanged={() => {}} onUse={() => {}} />)
  expect(screen.queryByText('Old letter')).toBeNull()
  fireEvent.click(screen.getByRole('button', { name: 'Show 1 hidden letter' }))
  expect(screen.getByRole('article', { name: 'Old letter' }).textContent).not.toContain('Use')

  fireEvent.click(screen.getAllByRole('button', { name: 'Edit' })[0] as HTMLElement)
  const name = await screen.findByRole<HTMLInputElement>('textbox', { name: 'Name' })
  fireEvent.input(name, { target: { value: 'NOC' } })
  fireEvent.keyDown(name, { key: 'Escape' })
  await waitFor(() => expect(answer).toHaveBeenCalledOnce())
  // The no must keep the typed text, not just the dialog.
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: 'Name' }).value).toBe('NOC')
  // The same question gets a yes from here on, and now closing has to go through.
  answer.mockResolvedValue(true)
  fireEvent.click(screen.getByRole('button', { name: 'Close' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The host was set outside the rendered tree, so it is taken away by hand.
  setAskHost(undefined)
})

test('the letterhead stays designed until there is a picture to show', async () => {
  // Stands in for the browser's file dialog; its call count tells that the picker was opened.
  const press = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {})
  render(<LetterheadSettings library={library} audience={audience} onClose={() => {}} onSaved={() => {}} />)
  // Two radios have this name, and the second is the footer's.
  const [, footer] = await screen.findAllByRole('radio', { name: 'Your picture' })
  fireEvent.click(footer as HTMLElement)
  expect(press).toHaveBeenCalledOnce()
  // Opening the picker alone must not switch the footer, as no file was chosen.
  expect((footer as HTMLElement).getAttribute('aria-checked')).toBe('false')
  // The spy sits on the prototype that all inputs share.
  press.mockRestore()
})
