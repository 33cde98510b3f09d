/*
 * Runs one skill twice over a mock that numbers its calls, so the answers show which questions
 * reached it.
 */
import { expect, test, vi } from 'vitest'
import { skill, type Work } from './skill'

test('one answer looks up the same figures once, the next one anew', async () => {
  const ask = vi.fn(async (_fn: string, id = '') => `${id} ${ask.mock.calls.length}`)
  const twice = skill({
    ...{ name: 'twice', title: 'Look twice', module: 'money', by: 'versions', asked: [], takes: {} },
    async run(work) {
      // All three are asked before any is awaited, so the third has to share the first one's
      // promise, not its finished result.
      const told = [
        work.ask('people.get', 'rafi'),
        work.ask('people.get', 'mim'),
        work.ask('people.get', 'rafi'),
      ]
      return { text: (await Promise.all(told)).join() }
    },
  })
  const work = { ask } as unknown as Work
  expect(await twice.run(work, {})).toEqual({ text: 'rafi 1,mim 2,rafi 1' })
  expect(await twice.run(work, {})).toEqual({ text: 'rafi 3,mim 4,rafi 3' })
})
