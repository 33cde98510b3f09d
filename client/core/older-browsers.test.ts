/*
 * Takes the newer methods away, loads the replacements and compares their answers with the
 * built-in ones, which are collected first. The list itself is among the answers, to show that no
 * method changed it.
 */
import { expect, test, vi } from 'vitest'

const NEWER = ['toSorted', 'toReversed', 'toSpliced', 'with'] as const

const answers = () => {
  const list = [3, 1, 10, 2]
  return [
    list.toSorted(),
    list.toSorted((one, other) => other - one),
    list.toReversed(),
    list.toSpliced(1, 2),
    list.toSpliced(1),
    list.toSpliced(-1, 0, 7, 8),
    list.with(0, 5),
    list.with(-1, 5),
    list,
    Object.keys([1]),
    URL.canParse('https://nbr.gov.bd'),
    URL.canParse('/a', 'https://nbr.gov.bd'),
    URL.canParse('https://'),
  ]
}

test('what an older browser lacks answers as it does in a new one', async () => {
  const own = answers()
  const methods = NEWER.map(name => [name, Array.prototype[name]] as const)
  const { canParse } = URL
  for (const name of NEWER) Reflect.deleteProperty(Array.prototype, name)
  Reflect.deleteProperty(URL, 'canParse')
  try {
    // Proves that the methods are really gone; otherwise the comparison would pass on the built-in
    // ones.
    expect(answers).toThrow()
    vi.resetModules()
    await import('./older-browsers')
    expect(answers()).toEqual(own)
  } finally {
    // Puts the built-in methods back even when an expectation fails.
    for (const [name, value] of methods) Object.assign(Array.prototype, { [name]: value })
    URL.canParse = canParse
  }
})
