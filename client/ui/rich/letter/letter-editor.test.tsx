/*
 * Runs the letter editor on a fake screen and checks the brace menu, the chips and pasting. Page
 * holds the letter in state and copies each new value into the shared `letter`, which the tests
 * read back. Where a test draws the editor, `show` must come first, since the helpers look the
 * editor up on the screen. `write` goes through editor commands, `press` through key events on the
 * page.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import type { Editor } from '@tiptap/react'
import { useState } from 'react'
import { beforeEach, expect, test } from 'vitest'
import { checkLetterDoc, type LetterDoc } from '../../../../model/letters/letter-doc'
import type { RichNode } from '../../../../model/rich/rich-doc'
import { fakeScreen } from '../../../core/testing'
import { fieldMenuItems, matching } from './field-menu-items'
import { LetterEditor, type LetterEditorProps } from './letter-editor'

const FIELDS = [
  { key: 'name', label: 'Full name', group: 'Person', sample: 'Rafiq Hasan' },
  { key: 'salary', label: 'Salary', group: 'Private', sample: '৳ 45,000' },
]
const ASKS = [{ key: 'country', label: 'Country', optional: true }]

const text = (text: string) => ({ type: 'text', text })
const field = (key: string) => ({ type: 'field', attrs: { key } })

/**
 * The latest value that Page drew.
 */
let letter: LetterDoc
beforeEach(() => fakeScreen())

function Page({ line, ...rest }: Partial<LetterEditorProps> & { line: RichNode[] }) {
  const [value, setValue] = useState<LetterDoc>({
    type: 'doc',
    content: [{ type: 'paragraph', content: line }],
  })
  letter = value
  return <LetterEditor value={value} onChange={setValue} fields={FIELDS} asks={ASKS} {...rest} />
}

/** The editor that stays is there a moment after the first. */
async function show(line: RichNode[]) {
  const shown = render(<Page line={line} />)
  await act(() => new Promise(resolve => setTimeout(resolve, 20)))
  act(() => surface().focus())
  return shown
}

/**
 * Tiptap puts the editor on its element, so the tests can reach it from the DOM.
 */
const surface = () => screen.getByRole<HTMLElement & { editor: Editor }>('textbox')
/**
 * Moves the cursor to the end first, so successive calls add to one another.
 */
const write = (text: string) =>
  act(async () => surface().editor.chain().focus('end').insertContent(text).run())
const press = (key: string) => fireEvent.keyDown(surface(), { key })
const options = () => screen.queryAllByRole('option').map(({ textContent }) => textContent)
const marked = () => screen.getByRole('option', { selected: true }).textContent
const line = () => letter.content?.[0]?.content

test('a brace opens the details, which the keys walk through and put into the letter', async () => {
  await show([text('Dear')])
  await write('{')
  await screen.findByRole('listbox', { name: 'Details' })
  // The text of an option is its label and its sample run together.
  expect(options()).toEqual(['Country', 'Full nameRafiq Hasan', 'Salary৳ 45,000'])
  expect(screen.getByText('Private (logged when used)')).toBeTruthy()
  // From the first of three, up wraps to the last: (0 - 1 + 3) % 3 = 2. Two steps down then pass
  // the first and stop at the second, the name.
  press('ArrowUp')
  expect(marked()).toContain('Salary')
  press('ArrowDown')
  press('ArrowDown')
  press('Enter')
  // The brace itself is gone, and a space follows the chip.
  expect(line()).toEqual([text('Dear'), field('name'), text(' ')])
  await waitFor(() => expect(options()).toEqual([]))
  expect(checkLetterDoc(letter)).toBeUndefined()
})

test('Enter does nothing behind a brace that matches no detail; Escape closes the list for that brace', async () => {
  await show([text('Dear ')])
  await write('{zz')
  press('Enter')
  // An Enter let through to the editor would have split the paragraph in two.
  expect(letter.content).toHaveLength(1)
  await write(' {na')
  await waitFor(() => expect(options()).toEqual(['Full nameRafiq Hasan']))
  press('Escape')
  // The query would now be `nam`, which still matches, so only the Escape keeps the list away.
  await write('m')
  expect(options()).toEqual([])
})

test('the list offers what is asked for first, and no more than forty', () => {
  const fields = Array.from({ length: 60 }, (_, at) => ({
    key: `f${at}`,
    label: `F ${at}`,
    group: 'G',
    sample: '',
  }))
  const items = fieldMenuItems({ fields, asks: ASKS })
  expect(matching(items, '')).toHaveLength(40)
  expect(matching(items, '')[0]?.label).toBe('Country')
  // Found by its key: the label `F 59` has a space, so `f59` isn't in it.
  expect(matching(items, 'F59').map(({ key }) => key)).toEqual(['f59'])
})

test('chips follow the person who is previewed, and the letter stays as it is', async () => {
  const chips = () =>
    [...document.querySelectorAll<HTMLElement>('.fld')].map(({ title, textContent }) => [textContent, title])
  // `desk` is in neither list, so its chip falls back to the bare key.
  const keys = ['name', 'salary', 'country', 'desk'].map(field)
  const { rerender } = await show(keys)
  expect(chips()).toEqual([
    ['Full name', 'Full name'],
    ['Salary', 'Salary'],
    ['Country', 'Country'],
    ['desk', '{desk}'],
  ])
  const before = letter
  // The salary is a space, which chipOf trims to nothing; country isn't among the values at all
  // and counts as empty.
  rerender(<Page line={keys} values={{ name: 'Rafiq', salary: ' ' }} />)
  expect(chips()).toEqual([
    ['Rafiq', 'Full name'],
    ['Salary', 'Salary (missing)'],
    ['Country', 'Country (left blank: this line is left out)'],
    ['desk', '{desk}'],
  ])
  // The same object, so the preview put no new letter into the state.
  expect(letter).toBe(before)
})

test('pasted braces and copied chips become details; what no letter prints is left out', async () => {
  await show([])
  const paste = (html: string) =>
    act(async () => surface().editor.view.pasteHTML(html, new Event('paste') as ClipboardEvent))
  await paste('<p>See {name}, {1st} and {salary}.</p>')
  // A key can't begin with a digit, so `{1st}` stays text.
  expect(line()).toEqual([text('See '), field('name'), text(', {1st} and '), field('salary'), text('.')])
  await paste(
    '<a href="https://a.test">x</a><span data-field="country">y</span><span data-field="a b">z</span>',
  )
  // The first four nodes stay as they were; the fifth, the full stop, joins with the `x` of the
  // dropped link. `a b` is no valid key, so only its text is kept.
  expect(line()?.slice(4)).toEqual([text('.x'), field('country'), text('z')])
  await paste('<div data-page-break="">New page</div>')
  expect(letter.content?.map(({ type }) => type)).toContain('pageBreak')
  expect(checkLetterDoc(letter)).toBeUndefined()
})
