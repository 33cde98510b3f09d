/*
 * Plays the service by hand to test how deviceCopy orders overlapping reads, own changes and a
 * switch of person. Reads queue their resolvers in `answers`, `answer` settles the oldest, and
 * `begun` waits until so many are open, since a reload starts reading only after a promise step.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type Copied, deviceCopy } from './device-copy'
import { setToken } from './identity'

interface Leads extends Copied {
  names?: Record<string, string>
}

/** Each read waits until a test answers it. */
let answers: ((names: Record<string, string>) => void)[]
let copy: ReturnType<typeof deviceCopy<Leads>>

beforeEach(async () => {
  setToken('rafi')
  answers = []
  copy = deviceCopy<Leads>(
    { mark: '', error: '' },
    {
      read: () => new Promise(resolve => answers.push(names => resolve({ names, mark: '1' }))),
      without: known => known,
      failed: 'Not read',
    },
  )
})

const answer = async (names: Record<string, string>) => {
  answers.shift()?.(names)
  // Gives the promise steps behind the settled read a turn before the test goes on.
  await vi.waitFor(() => {})
}
const begun = (count: number) => vi.waitFor(() => expect(answers).toHaveLength(count))
const rename = (id: string, name: string, run: () => Promise<unknown>) =>
  copy.save(known => (known.names ? { ...known, names: { ...known.names, [id]: name } } : known), run)

test('what changes while an answer is on its way is asked for once more, however often it does', async () => {
  const first = copy.reload()
  await begun(1)
  // All three share one queued read, which starts once the first has finished.
  const later = [copy.reload(), copy.reload(), copy.reload()]
  await answer({ a: 'Shop' })
  await first
  await begun(1)
  await answer({ a: 'Shop of Karim' })
  await Promise.all(later)
  expect(copy.data().names).toEqual({ a: 'Shop of Karim' })
  expect(answers).toEqual([])
})

test('of changes that overlap only the refused one is taken back', async () => {
  void copy.reload()
  await begun(1)
  await answer({ a: 'Shop', b: 'Mill' })
  let refuse = () => {}
  const refused = rename('a', 'First', () => new Promise((_, reject) => (refuse = () => reject('No'))))
  await rename('b', 'Jute mill', async () => {})
  // Both later renames are saved but stay queued behind the refused first one. Once that is
  // dropped, they are laid on what is known in order, so 'Second' stays.
  await rename('a', 'Second', async () => {})
  expect(copy.data().names).toEqual({ a: 'Second', b: 'Jute mill' })
  refuse()
  await expect(refused).rejects.toBe('No')
  expect(copy.data().names).toEqual({ a: 'Second', b: 'Jute mill' })
})

test('nothing of whoever signed out reaches the next person, nor makes them wait', async () => {
  void copy.reload()
  await begun(1)
  // Queued behind a read that is still open. After the switch it must end without reading, so
  // `answers` holds two entries, not three, and is empty at the end.
  void copy.reload()
  setToken('mita')
  const theirs = copy.reload()
  await begun(2)
  await answer({ a: "Rafi's" })
  expect(copy.data().names).toBeUndefined()
  await answer({ b: "Mita's" })
  await theirs
  expect(copy.data().names).toEqual({ b: "Mita's" })
  expect(answers).toEqual([])
})
