/*
 * Tests the assistant's button, its two windows and the word comparison. The windows run against a
 * fake service: a job is started with `hiring.contract.sort`, and its state comes from `found`,
 * which a test can swap to make the job fail or succeed. The recorded requests show what was
 * really sent.
 */
import { fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { AssistJob, LetterChoice } from '../../../../model/hiring/contract-help'
import {
  type ContractDraft,
  type ContractLibraryData,
  USUAL_LAYOUT,
} from '../../../../model/hiring/contracts'
import { textToRichDoc } from '../../../../model/rich/rich-doc-text'
import { fakeFonts, fakeScreen, fakeService } from '../../../core/testing'
import { ImproveButton } from './improve-button'
import { ImproveFlow } from './improve-flow'
import { LetterWindow } from './letter-window'
import { wordDiff } from './word-diff'

const contract: ContractDraft = {
  ...{ id: 'a', name: 'Letter', kind: 'permanent', summary: '', doc: textToRichDoc('You recieve it.') },
  ...{ layout: USUAL_LAYOUT, signers: [] },
}
const company = { name: 'Meghna', legalName: '', address: '', phone: '', email: '', website: '', logo: '' }
const library: ContractLibraryData = {
  ...{ templates: [], companyFields: [], clauses: [], signatories: [], suggestedSigners: [], seal: '' },
  ...{ hasSeal: false, canEdit: true, canSign: true, company: { ...company, reg: '', tin: '' } },
  letterhead: { use: { header: 'design', footer: 'design' }, header: '', footer: '' },
}

/**
 * A finished job with a case for each path. c1 is ticked from the start; c2 is a clause that waits
 * to be added from the law item "Notice". "Probation" points to a change that isn't in the list.
 */
const FOUND: AssistJob = {
  ...{ status: 'done', done: 1, total: 1, error: '' },
  report: { limits: 'No AI model is connected.', kindLabel: 'Appointment letter' },
  changes: [
    {
      ...{ id: 'c1', action: 'spelling', label: 'Misspelt word', why: '', on: true, from: 'vexo' },
      ...{ before: 'You recieve it.', after: 'You receive it.' },
      op: { t: 'words', find: 'recieve', to: 'receive' },
    },
    {
      ...{ id: 'c2', action: 'law', label: 'Notice', why: '', on: false, from: 'rules' },
      ...{ before: '', after: 'Notice.', op: { t: 'insert' } },
    },
  ],
  law: [
    {
      ...{ id: 'n', status: 'missing', type: 'recommended', title: 'Notice', explain: '', cite: 's. 26' },
      ...{ confirm: false, change: 'c2', detail: 'With {{job.noticePeriod}}' },
    },
    {
      ...{ id: 'p', status: 'flag', severity: 'high', title: 'Probation', explain: '', cite: 's. 4' },
      ...{ confirm: true, change: 'gone' },
    },
  ],
}
const LETTERS: LetterChoice = {
  letters: [
    { id: 'offer', label: 'Job offer' },
    { id: 'appointment', label: 'Appointment' },
  ],
  ...{ refused: [], obstacle: 'No AI model is connected.' },
}

/**
 * Tests may replace this between two runs; `beforeEach` puts `FOUND` back.
 */
let found: AssistJob
const asked: [fn: string, ...args: unknown[]][] = []
// The last pick lives in `localStorage`, so without clearing it one test would decide what the
// next one starts with.
beforeEach(() => {
  fakeScreen()
  fakeFonts()
  localStorage.clear()
  asked.length = 0
  found = FOUND
  fakeService(({ fn, args }) => {
    asked.push([fn, ...args])
    // Built anew for each request, so the status answer follows the current `found`. A function
    // that isn't listed is answered with undefined data.
    const answers: Record<string, unknown> = {
      'hiring.contract.sort': { id: 'h', total: 1 },
      'hiring.contract.sortStatus': found,
      'hiring.contract.sortApply': { doc: textToRichDoc('You receive it.'), kind: 'appointment' },
      'hiring.contract.letters': LETTERS,
    }
    return { ok: true, data: answers[fn] }
  })
})

// The first three values hold no usable pick: an empty list, an object, and text that isn't JSON.
// Each falls back to all four checks. The last one keeps "law" and drops the unknown name.
test.each(['[]', '{}', 'no list', '["law","unknown"]'])(
  'what was checked the last time is offered: %s',
  kept => {
    localStorage.setItem('vkx-assist-pick', kept)
    const onRun = vi.fn()
    render(<ImproveButton onRun={onRun} onWrite={() => {}} />)
    fireEvent.click(screen.getByRole('button', { name: /Vexo/ }))
    fireEvent.click(screen.getByRole('button', { name: 'Check and suggest' }))
    const all = ['spelling', 'structure', 'fields', 'law']
    expect(onRun).toHaveBeenCalledWith(kept.includes('law') ? ['law'] : all)
  },
)

test('only what is ticked goes into the contract, clauses for the law as well', async () => {
  const onUse = vi.fn()
  const onClose = vi.fn()
  render(
    <ImproveFlow
      {...{ contract, library, onClose, onUse }}
      actions={['spelling', 'structure', 'fields', 'law']}
    />,
  )
  expect(screen.getByRole('status').textContent).toBe('Working')
  // Only c1 is ticked by default, hence 1 change. The wait is raised to three seconds, above the
  // library's default of one, because the job has to be started and then asked for its state.
  const put = await screen.findByRole('button', { name: 'Put 1 change in place' }, { timeout: 3000 })
  const dialog = screen.getByRole('dialog')
  expect(dialog.textContent).toContain(
    '1 suggestion, 2 law items, reads as: Appointment letter, every paragraph kept.',
  )
  // The count in a tab's name is part of how it is found: two law items, and later one ordinary
  // change, since c2 isn't counted among those.
  const open = (tab: string) => fireEvent.click(screen.getByRole('tab', { name: tab }))
  open('Law (2)')
  for (const said of [
    'No AI model is connected.',
    'With Notice period',
    'Below the law',
    'Check with your adviser',
  ])
    expect(dialog.textContent).toContain(said)

  // There are two law items but one button, because the change "Probation" refers to doesn't
  // exist.
  const add = screen.getAllByRole('button', { name: 'Add clause' })
  expect(add).toHaveLength(1)
  fireEvent.click(add[0] as HTMLElement)
  // The added clause counts with the ticked change, which makes 2. "Untick all" then clears c1 and
  // leaves the clause, which makes 1, and removing the clause leaves nothing to put in place, so
  // the button is disabled.
  expect(put.textContent).toBe('Put 2 changes in place')
  fireEvent.click(screen.getByRole('button', { name: 'Untick all' }))
  expect(put.textContent).toBe('Put 1 change in place')
  fireEvent.click(screen.getByRole('button', { name: '· remove' }))
  expect(put).toHaveProperty('disabled', true)
  // Ticking c1 again enables the button. The Escape that follows must not close the window, which
  // the last line of the test confirms through `onClose`.
  open('Changes (1)')
  fireEvent.click(screen.getByRole('checkbox', { name: /Misspelt word/ }))
  fireEvent.keyDown(dialog, { key: 'Escape' })
  fireEvent.click(put)
  await waitFor(() => expect(onUse).toHaveBeenCalledWith(expect.objectContaining({ kind: 'appointment' })))
  // 'h' is the id the fake service gave the job. Only c1 is sent, although c2 had been added for a
  // while.
  expect(asked).toContainEqual(['hiring.contract.sortApply', 'h', ['c1']])
  expect(onClose).not.toHaveBeenCalled()
})

test('a letter that failed leads back to what was asked for, and a written one into the editor', async () => {
  const onUse = vi.fn()
  // The first run fails and the second succeeds, within one and the same window.
  found = { ...FOUND, status: 'failed', error: 'It didn’t answer.' }
  render(<LetterWindow {...{ contract, library, onUse }} onClose={() => {}} />)
  expect((await screen.findByRole('radio', { name: 'Appointment' })).ariaChecked).toBe('true')
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Thanks' } })
  const write = () => fireEvent.click(screen.getByRole('button', { name: 'Write it' }))
  write()
  const alert = await screen.findByText('It didn’t answer.', undefined, { timeout: 3000 })
  expect(alert.parentElement?.textContent).toContain('Your text is unchanged.')
  fireEvent.click(screen.getByRole('button', { name: 'Back to the editor' }))
  // The notes have to survive the failure, so that nobody types them twice.
  expect(await screen.findByRole('textbox')).toHaveProperty('value', 'Thanks')

  // The bracketed words are the same as the placeholder in the report below, which the window
  // lists as something to fill in before sending.
  const result = textToRichDoc('Dear [Whoever it is],')
  found = { ...FOUND, result, report: { limits: '', label: 'Job offer', placeholders: ['Whoever it is'] } }
  await screen.findByRole('radio', { name: 'Appointment' })
  write()
  const use = await screen.findByRole('button', { name: 'Put it in the editor' }, { timeout: 3000 })
  expect(within(screen.getByRole('dialog')).getByText('Fill in before sending: Whoever it is')).toBeTruthy()
  fireEvent.click(use)
  expect(onUse).toHaveBeenCalledWith({ doc: result, kind: '' })
  // Both runs sent the same request, which shows that the chosen letter was kept after the failure
  // as well as the notes.
  expect(asked.filter(([fn]) => fn === 'hiring.contract.sort')).toEqual(
    Array(2).fill(['hiring.contract.sort', { write: { kind: 'appointment', notes: 'Thanks' } }]),
  )
})

test('words that went are told from those that came', () => {
  // Neighbouring pieces of the same sort are joined: "a" and the blank after it come back as one
  // kept piece, "a ".
  expect(wordDiff('a b', 'a c')).toEqual([
    ['kept', 'a '],
    ['removed', 'b'],
    ['added', 'c'],
  ])
  expect(wordDiff('', 'new')).toEqual([['added', 'new']])
  // blanks count as well: 201 and 199 pieces, then 201 of each
  const [long, other] = [Array(101).fill('a').join(' '), Array(100).fill('b').join(' ')]
  // 201 by 199 pieces is 39,999 pairs and is still compared piece by piece. No word is shared, but
  // the blanks are, so the result has more than two entries.
  expect(wordDiff(long, other).length).toBeGreaterThan(2)
  // One more word makes it 201 by 201, or 40,401 pairs. The comparison is then given up, and the
  // old text comes back whole as removed and the new one whole as added.
  expect(wordDiff(long, `${other} b`)).toEqual([
    ['removed', long],
    ['added', `${other} b`],
  ])
})
