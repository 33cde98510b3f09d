/*
 * Drives the whole editor through its buttons and commands, and compares the document that the
 * parent holds with the expected HTML or text. Page plays that parent: it keeps the value in state
 * and hands the editor, the current document and the setter out through module variables. A test
 * therefore calls write before it touches any of them. Positions count the opening of a paragraph
 * as one, so the word Plan runs from 1 to 5.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import type { Editor } from '@tiptap/react'
import { useState } from 'react'
import { toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { checkRichDoc } from '../../../model/rich/check-rich-doc'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { richDocToHtml } from '../../../model/rich/rich-doc-html'
import { richDocToText, textToRichDoc } from '../../../model/rich/rich-doc-text'
import { fakeScreen } from '../../core/testing'
import { RichEditor, type RichEditorProps } from './rich-editor'
import { withWordLists } from './word-lists'

const user = userEvent.setup()
/**
 * Throws when two buttons share the name, as Table does while the cursor is in a table.
 */
const tool = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
const failed = vi.spyOn(toast, 'error').mockReturnValue('')

let editor: Editor
let doc: RichDoc
let replace: (doc: RichDoc) => void
let changes = 0

beforeEach(() => {
  fakeScreen()
  failed.mockClear()
  changes = 0
})

async function write(text: string | RichDoc, props: Partial<RichEditorProps> = {}) {
  render(<Page first={typeof text === 'string' ? textToRichDoc(text) : text} {...props} />)
  await screen.findByRole('textbox')
}

function Page({ first, ...rest }: Partial<RichEditorProps> & { first: RichDoc }) {
  const [value, setValue] = useState(first)
  doc = value
  replace = setValue
  // Counts only what the editor hands out. The tests' replace sets the state directly, so a text
  // from outside leaves the counter alone.
  const keep = (next: RichDoc) => {
    changes++
    setValue(next)
  }
  return <RichEditor value={value} onChange={keep} onReady={ready => (editor = ready)} {...rest} />
}

const select = (from: number, to = from) => act(() => editor.commands.setTextSelection({ from, to }))
const put = (text: string) => act(() => editor.commands.insertContent(text))
const html = () => richDocToHtml(doc)

test('whatever the tools make can be kept, and reads as it was written', async () => {
  await write('Plan')
  select(1, 5)
  for (const name of ['Bold', 'Italic', 'Underline', 'Strikethrough', 'Centre', 'Big heading'])
    await user.click(tool(name))
  // The empty paragraph at the end is the editor's own addition, a line to go on writing below the
  // heading.
  expect(html()).toBe(
    '<h2 class="rd-h1" style="text-align:center"><u><s><em><strong>Plan</strong></em></s></u></h2><p><br></p>',
  )
  expect(tool('Bold').ariaPressed).toBe('true')

  for (const name of [
    'Bulleted list',
    'Numbered list',
    'Ticked list',
    'Quote',
    'Code block',
    'Line across',
    'Table',
  ]) {
    // Each tool starts from the end of the document. The typed x then makes sure that what was
    // inserted can also be written in, and the document is checked after every single tool.
    act(() => editor.commands.setTextSelection(editor.state.doc.content.size))
    await user.click(tool(name))
    put('x')
    expect(checkRichDoc(doc)).toBeUndefined()
  }
  for (const element of ['<ul>', '<ol>', 'rd-tasks', '<blockquote>', '<pre>', '<hr>', '<th>'])
    expect(html()).toContain(element)
})

test('a table is changed in a bar of its own, only while the cursor is in one', async () => {
  await write('')
  expect(screen.queryByRole('toolbar', { name: 'Table' })).toBeNull()
  await user.click(tool('Table'))
  // The first button of that name is the tool that inserts a table, disabled inside one; the
  // second, clicked below, removes it.
  expect(screen.getAllByRole<HTMLButtonElement>('button', { name: 'Table' })[0]?.disabled).toBe(true)
  for (const name of ['Add row', 'Add column', 'Heading row']) await user.click(tool(name))
  // A new table has 3 rows and 2 columns. One more of each makes 4 by 3, and switching the heading
  // row off turns its cells into ordinary ones, hence 12.
  expect(html().match(/<tr>/g)).toHaveLength(4)
  expect(html().match(/<td>/g)).toHaveLength(12)
  await user.click(screen.getAllByRole('button', { name: 'Table' })[1] as HTMLElement)
  expect(html()).not.toContain('table')
})

test.each([
  ['the selected words', [1, 5], 'HTTPS://a.test', 'Plan', 'HTTPS://a.test'],
  [
    'its own address where nothing is selected',
    [1, 1],
    ' mailto:a@b.test ',
    'mailto:a@b.testPlan',
    'mailto:a@b.test',
  ],
] as const)('a link takes %s', async (_, [from, to], answer, text, href) => {
  await write('Plan')
  select(from, to)
  // The first answer sets the link. The second is a bare scheme without an address, which takes
  // the link off again and leaves its words.
  const asked = vi.fn().mockReturnValueOnce(answer).mockReturnValueOnce('https://')
  vi.stubGlobal('prompt', asked)
  await user.click(tool('Link'))
  expect(richDocToText(doc)).toBe(text)
  expect(html()).toContain(`href="${href}"`)

  // A bare cursor inside the link is enough: the question then offers the whole present address.
  select(2)
  await user.click(tool('Link'))
  expect(asked.mock.lastCall?.[1]).toBe(href)
  expect(html()).toBe(`<p>${text}</p>`)
})

test('a link without a scheme is refused, and a question that is closed changes nothing', async () => {
  await write('Plan')
  select(1, 5)
  vi.stubGlobal('prompt', vi.fn().mockReturnValueOnce('a.test').mockReturnValueOnce(null))
  await user.click(tool('Link'))
  expect(failed).toHaveBeenCalledWith('Start the link with https:// or mailto:')
  await user.click(tool('Link'))
  // Covers both attempts, the refused address and the closed question.
  expect(changes).toBe(0)
})

test('a text handed back leaves the cursor alone; another takes its place without counting as a change', async () => {
  await write('Plan')
  select(3)
  put('x')
  expect(richDocToText(doc)).toBe('Plxan')
  // The new value came back through the parent, yet the cursor still stands right behind the x.
  expect(editor.state.selection.from).toBe(4)
  act(() => replace(textToRichDoc('Other')))
  expect(editor.getText()).toBe('Other')
  expect(changes).toBe(1)
})

test('opening a text changes nothing; a tool counts as typing for the panel around it', async () => {
  const typed = vi.fn()
  // Listens on the window before the editor is rendered, so that an event sent while opening would
  // be counted too. It has to be removed at the end, or it would outlive this test.
  addEventListener('input', typed)
  const list = { type: 'bulletList', content: [{ type: 'listItem', content: [{ type: 'paragraph' }] }] }
  await write({ type: 'doc', content: [list] })
  // The list, its item and the paragraph each take one position, so 3 is inside the empty item.
  select(3)
  expect([changes, typed.mock.calls.length]).toEqual([0, 0])
  await user.click(tool('Line across'))
  expect([changes, typed.mock.calls.length]).toEqual([1, 1])
  removeEventListener('input', typed)
})

test('what somebody else writes leaves the cursor and Undo to whoever is writing', async () => {
  await write('First\n\nSecond')
  // The first paragraph fills 0 to 7 and the second one's text begins at 8, so 13 is between the n
  // and the d.
  select(13)
  put('!')
  // Plays the other writer: the text grows ahead of the cursor, which has to move along for the
  // question mark to land behind the exclamation mark.
  act(() => replace(textToRichDoc('First, longer\n\nSecon!d')))
  put('?')
  expect(richDocToText(doc)).toBe('First, longer\n\nSecon!?d')
  await user.click(tool('Undo'))
  // One Undo takes back both typed characters, while the other writer's words stay.
  expect(richDocToText(doc)).toBe('First, longer\n\nSecond')
})

test('a pasted picture with a long description can be kept', async () => {
  await write('')
  // The description is 495 characters long.
  put(`<img src="data:image/png;base64,AAAA" alt="${'long '.repeat(99)}">`)
  expect(html()).toContain('<img')
  expect(checkRichDoc(doc)).toBeUndefined()
})

test('what only a newer build knows is left out, not the whole text', async () => {
  // An unknown node, an unknown mark and an empty text, each of which the editor's schema would
  // refuse with an error if it were handed over as it is.
  await write({
    type: 'doc',
    content: [
      { type: 'poll' },
      {
        type: 'paragraph',
        content: [
          { type: 'text', text: 'Kept', marks: [{ type: 'glow' }] },
          { type: 'text', text: '' },
        ],
      },
    ],
  })
  expect(editor.getText()).toBe('Kept')
})

test.each([
  [5, 6],
  [6, 9],
  [99, 1],
])('the cursor starts %i characters into the text', async (caret, place) => {
  await write('First\n\nSecond', { caret })
  // The cursor is placed in an animation frame. Without this wait the case of 99, which expects
  // the cursor still at 1, would pass before anything could have moved it.
  await new Promise(requestAnimationFrame)
  await waitFor(() => expect(editor.state.selection.from).toBe(place))
})

/**
 * The third field belongs to a group that the list doesn't offer, so the test below finds two
 * options.
 */
const FIELDS = [
  { key: 'job.grade', label: 'Grade', group: 'job' },
  { key: 'company.name', label: 'Company name', group: 'company' },
  { key: 'other.thing', label: 'Nowhere', group: 'other' },
]

test('fields show as chips that the cursor and deleting take as one', async () => {
  await write('{{ job.grade }} {{job.desk}} {{job.my_desk}}', { fields: FIELDS })
  const chips = [...document.querySelectorAll<HTMLElement>('.rd-field')]
  // Two chips for three pairs of braces: a key with an underscore stays plain text.
  expect(chips.map(({ dataset }) => dataset.label)).toEqual(['Grade', 'Unknown field'])
  // The first field is 15 characters long and covers 1 to 16. Coming from its end, a step to 15
  // would land inside, so the cursor goes on to 1.
  select(16)
  select(15)
  expect(editor.state.selection.from).toBe(1)
  select(16)
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Backspace' })
  expect(richDocToText(doc)).toBe('{{job.desk}} {{job.my_desk}}')
})

test('a field takes the place of the selected words', async () => {
  await write('Welcome to the company', { fields: FIELDS })
  expect(tool('Field').title).toBe('Insert a field')
  // From 12 to 23 are the words "the company"; with a selection the button is called Make field.
  select(12, 23)
  await user.click(tool('Make field'))
  expect(screen.getByText('Replace “the company” with:')).toBeTruthy()
  expect(screen.getAllByRole('option').map(({ textContent }) => textContent)).toEqual([
    'Grade',
    'Company name',
  ])
  // Only the key company.name contains this, so the search looks at keys as well as labels and
  // ignores case.
  await user.type(screen.getByPlaceholderText('Find a field'), 'PANY.N')
  await user.click(screen.getByRole('option'))
  expect(richDocToText(doc)).toBe('Welcome to {{company.name}}')
})

test('a list from Word becomes a list', () => {
  const line = (level: number, marker: string, text: string) =>
    `<p style="mso-list:l0 level${level} lfo1"><span style="mso-list:Ignore">${marker}&nbsp;</span>${text}</p>`
  // The marker decides between a bulleted and a numbered list, and the level decides the nesting.
  // The last line claims level 3 with no list above it, and still becomes one plain list.
  const copied = [
    line(1, '·', 'a'),
    line(2, '1.', 'b'),
    line(2, '2.', 'c'),
    line(1, '·', 'd'),
    '<p>e</p>',
    line(3, 'o', 'f'),
  ]
  expect(withWordLists(copied.join(''))).toBe(
    '<ul><li>a<ol><li>b</li><li>c</li></ol></li><li>d</li></ul><p>e</p><ul><li>f</li></ul>',
  )
})
