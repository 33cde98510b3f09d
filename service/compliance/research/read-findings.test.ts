/*
 * Checks which shapes of an assistant's answer findings are read from, and that a bad answer fails
 * quickly.
 */
import { expect, test } from 'vitest'
import { readFindings } from './read-findings'

const LIST =
  '[{ "title": "Export incentive", "sources": [{ "url": "https://nbr.gov.bd/x", "title": "NBR" }] }]'

test.each([
  ['a block', `See [1].\n\`\`\`json\n${LIST}\n\`\`\`\nGood luck [2]!`],
  ['the second block', `\`\`\`\nnpm start\n\`\`\`\n\`\`\`json ${LIST}\`\`\``],
  ['an object', `\`\`\`{ "findings": ${LIST} }\`\`\``],
  ['the text itself', `Here: ${LIST}.`],
])('findings are read from %s', (_where, answer) => {
  expect(readFindings(answer)).toMatchObject({ found: 1, kept: [{ title: 'Export incentive' }] })
})

test('a long answer that never ends its block keeps nobody waiting', () => {
  const began = performance.now()
  // The block opens, holds 299,000 spaces and never closes. A pattern that searched for its end
  // again from each space would take far longer than a second.
  expect(() => readFindings(`\`\`\`${' '.repeat(299_000)}x`)).toThrow('no findings')
  expect(performance.now() - began).toBeLessThan(1000)
})
