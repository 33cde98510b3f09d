import { availableParallelism } from 'node:os'
import { afterEach, expect, test, vi } from 'vitest'
import { type Crew, crewOfThreads } from './crew'
import type { TaskName } from './tasks'

vi.mock('node:os', async original => {
  const os = await original<typeof import('node:os')>()
  return { ...os, availableParallelism: vi.fn(os.availableParallelism) }
})

/** A thread that answers what it is asked, unless that is to never answer. */
const script = new URL(
  `data:text/javascript,${encodeURIComponent(`
    import { parentPort, threadId } from 'node:worker_threads'
    parentPort.on('message', ({ id, name, data, gone }) => {
      if (gone) return parentPort.postMessage({ id, value: 'stopped' })
      parentPort.postMessage({ id, began: true })
      if (data === 'in parts') return parentPort.postMessage({ id, part: 'first' })
      if (data === 'for ever') for (;;);
      parentPort.postMessage({ id, value: [data, threadId] })
    })
  `)}`,
)

let crew: Crew
afterEach(() => crew.close())

test('what holds a thread too long is ended, and whoever waited behind it still gets an answer', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  crew = crewOfThreads(script, { size: 3, longest: 400 })
  const ask = (data: string, changes?: number) =>
    crew.ask('admit' as TaskName, data as never, { changes }) as unknown as Promise<[string, number]>
  await ask('first', 1)
  const stuck = ask('for ever', 1).catch(error => error.code)
  const behind = ask('a save', 1)
  const [, reader] = await ask('a read')
  expect(await stuck).toBe('slow')
  const [answer, thread] = await behind
  expect(answer).toBe('a save')
  expect(thread).not.toBe(reader)
  expect(told.mock.calls.join()).toContain('stuck with admit')
})

test('parts of an answer are heard at once, and the thread hears when nobody listens', async () => {
  crew = crewOfThreads(script)
  const gone = new AbortController()
  const hear = vi.fn(() => gone.abort())
  const answer = crew.ask('admit' as TaskName, 'in parts' as never, {}, { hear, gone: gone.signal })
  expect(await answer).toBe('stopped')
  expect(hear).toHaveBeenCalledExactlyOnceWith('first')
})

test.each([1, 8])('however much people ask in talk, a page waits for none of it (cores: %i)', async cores => {
  vi.mocked(availableParallelism).mockReturnValueOnce(cores)
  crew = crewOfThreads(script)
  for (let count = 0; count < 8; count++)
    void crew.ask('admit' as TaskName, 'for ever' as never, { inTalk: true })
  expect(await crew.ask('admit' as TaskName, 'a page' as never)).toContain('a page')
})
