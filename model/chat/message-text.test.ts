/*
 * Cuts sample messages with textParts and looks for named people with mentionIds, using the same
 * two people in both tests. A part is compared as its kind, a space and its text, so a part that
 * itself begins with a space shows two in the expected list.
 */
import { expect, test } from 'vitest'
import { mentionIds, textParts } from './message-text'

const rafi = { id: 'rafi', name: 'Md. Rafi Islam' }
const mina = { id: 'mina', name: 'Mina Akter' }

test('a text is drawn from its words, links, names, bold and code', () => {
  const cases: [text: string, parts: string[]][] = [
    ['See https://x.example/a).', ['text See ', 'link https://x.example/a', 'text ).']],
    [
      '**Now** or `then`, ** ** never',
      ['bold Now', 'text  or ', 'code then', 'text , ', 'bold  ', 'text  never'],
    ],
    ['**one\ntwo**', ['text **one\ntwo**']],
    ['@everyone আসুন।', ['all @everyone', 'text  ', 'bangla আসুন।']],
    // a name ends where it ends, whatever follows it
    ['@mina https://x.example', ['mention @mina', 'text  ', 'link https://x.example']],
    ['@Md. Rafi Islam and @Rafi', ['mention @Md. Rafi Islam', 'text  and ', 'mention @Rafi']],
    ['@Minar @Salma', ['text @Minar @Salma']],
  ]
  for (const [text, parts] of cases)
    expect(textParts(text, [rafi, mina]).map(({ kind, text }) => `${kind} ${text}`)).toEqual(parts)
})

test('people are named by their full or given name, as a word of its own', () => {
  // Mina isn't found here, because a bracket and not a space stands before her @.
  expect(mentionIds('Ask @rafi, or (@Mina)', [mina, rafi])).toEqual(['rafi'])
  // The colon ends her name, while a@rafi names nobody, as its @ is inside a word.
  expect(mentionIds('@Mina Akter: a@rafi', [mina, rafi])).toEqual(['mina'])
})
