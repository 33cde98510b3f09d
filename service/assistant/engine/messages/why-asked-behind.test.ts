import { expect, test } from 'vitest'
import { withWhyAskedBehind } from './why-asked-behind'

test.each([
  ['fahim never called tania back, ask him why', 'ask fahim why he never called tania back'],
  ['Tasnim didn’t come today. ask her why not', 'ask Tasnim why she didn’t come today'],
  ['the machine was off, ask him why', 'the machine was off, ask him why'],
  ['he never called, ask him why', 'he never called, ask him why'],
])('“%s” is read as “%s”', (text, read) => {
  const turn = { messages: [{ who: 'person' as const, text }], skills: [] }
  expect(withWhyAskedBehind(turn).messages[0]?.text).toBe(read)
})
