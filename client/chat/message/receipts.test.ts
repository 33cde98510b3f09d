/*
 * Checks which tick a message gets from the others' marks, and how a new receipt is merged into
 * known ones. Both tests build their marks with receiptMarks, so nothing is rendered or fetched.
 */
import { expect, test } from 'vitest'
import type { ChatMessage } from '../../../model/chat/chat'
import { applyReceipt, receiptMarks, tickState } from './receipts'

/**
 * The id 10 is the yardstick for the cases below: a mark of 10 or 12 covers this message, one of 3
 * doesn't.
 */
const own = { id: 10, authorId: 'me', kind: 'text', deleted: false } as ChatMessage
const marks = (on: boolean, ...list: [id: string, d: number, r: number][]) =>
  receiptMarks({ on, marks: list.map(([id, d, r]) => ({ id, d, r })) })

test('a message is as far as the last of the others', () => {
  const both = ['rafi', 'mina']
  const cases: [
    state: string | undefined,
    message: Partial<ChatMessage>,
    ReturnType<typeof marks>,
    string[],
  ][] = [
    [undefined, { authorId: 'rafi' }, marks(true), both],
    [undefined, { deleted: true }, marks(true), both],
    ['failed', { id: -1, local: 'failed' }, marks(true), both],
    ['sending', { id: -1 }, marks(true), both],
    ['sent', {}, undefined, both],
    ['sent', {}, marks(true), []],
    ['sent', {}, marks(true, ['rafi', 12, 12]), both],
    // whoever read further got it, whatever their devices said
    ['delivered', {}, marks(true, ['rafi', 3, 12], ['mina', 10, 0]), both],
    ['read', {}, marks(true, ['rafi', 12, 12], ['mina', 10, 10]), both],
    ['delivered', {}, marks(false, ['rafi', 12, 12], ['mina', 10, 10]), both],
  ]
  // Where only rafi has a mark, mina counts as 0, which is why that case stays at sent.
  for (const [state, message, known, others] of cases)
    expect(tickState({ ...own, ...message }, 'me', known, others)).toBe(state)
})

test('a receipt never takes anything back, and one that says nothing new changes nothing', () => {
  const known = marks(true, ['rafi', 8, 5])
  // toBe asks for the same object, not an equal one: 7 and 4 lie below the known 8 and 5.
  expect(applyReceipt(known, { person: 'rafi', d: 7, r: 4 })).toBe(known)
  expect(applyReceipt(known, { person: 'rafi', d: 9 })?.marks.get('rafi')).toEqual({ d: 9, r: 5 })
  // With on false, r ends at 0, though 5 was given before and 9 arrives now.
  const hidden = applyReceipt(marks(false, ['rafi', 8, 5]), { person: 'rafi', r: 9 })
  expect(hidden?.marks.get('rafi')).toEqual({ d: 8, r: 0 })
})
