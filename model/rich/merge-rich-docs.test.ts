/*
 * Tests the three-way merge of rich documents. Short strings stand for whole documents: `merged`
 * turns them into paragraphs and back, while `list` and `step` build task lists, whose ticks plain
 * text would lose and `ticked` reads.
 */
import { expect, test } from 'vitest'
import { mergeRichDocs } from './merge-rich-docs'
import type { RichDoc, RichNode } from './rich-doc'
import { richDocToText, textToRichDoc } from './rich-doc-text'

const list = (...steps: string[]): RichDoc => ({
  type: 'doc',
  content: [{ type: 'taskList', content: steps.map(step) }],
})
/**
 * A leading `x ` means ticked and is cut from the words.
 */
const step = (text: string): RichNode => ({
  type: 'taskItem',
  attrs: { checked: text.startsWith('x ') },
  content: [{ type: 'paragraph', content: [{ type: 'text', text: text.replace('x ', '') }] }],
})
const ticked = ({ content = [] }: RichDoc) => content[0]?.content?.map(({ attrs }) => attrs?.checked)
const merged = (...texts: [string, string, string]) => {
  // The order matters: the common beginning, then mine, then theirs, since mine wins a conflict.
  const [was, mine, theirs] = texts.map(text => textToRichDoc(text.replaceAll(' / ', '\n\n')))
  return richDocToText(mergeRichDocs(was as RichDoc, mine as RichDoc, theirs as RichDoc)).replaceAll(
    '\n\n',
    ' / ',
  )
}

test.each([
  ['different paragraphs', ['a / b / c', 'a1 / b / c', 'a / b / c2'], 'a1 / b / c2'],
  ['the other way round', ['a / b / c', 'a / b / c1', 'a2 / b / c'], 'a2 / b / c1'],
  ['both at the end', ['a', 'a / mine', 'a / theirs'], 'a / mine / theirs'],
  ['both in an empty text', ['', 'mine', 'theirs'], 'mine / theirs'],
  ['one takes out what the other leaves', ['a / b / c', 'a / c', 'a / b / c2'], 'a / c2'],
  ['the same words: mine stay', ['a / b', 'a1 / b', 'a2 / b'], 'a1 / b'],
  ['nothing of theirs', ['a', 'a1', 'a'], 'a1'],
  ['the same change', ['a', 'a / b', 'a / b'], 'a / b'],
] as [string, [string, string, string], string][])('two people write: %s', (_, texts, together) => {
  expect(merged(...texts)).toBe(together)
})

test('one ticks a step while another adds one and changes a third', () => {
  // Mine changes item 0, theirs replaces item 2 with two items; the stretches don't overlap, so
  // both go in.
  const both = mergeRichDocs(list('a', 'b', 'c'), list('x a', 'b', 'c'), list('a', 'b', 'c2', 'd'))
  expect(richDocToText(both)).toBe('a\n\nb\n\nc2\n\nd')
  expect(ticked(both)).toEqual([true, false, false, false])
  // Both change the one step, so the merge descends into it: the words come from mine, and the
  // tick from theirs because mine left the attributes alone.
  const sameStep = mergeRichDocs(list('a'), list('a1'), list('x a'))
  expect([richDocToText(sameStep), ticked(sameStep)]).toEqual(['a1', [true]])
})
