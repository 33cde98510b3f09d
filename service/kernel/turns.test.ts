/*
 * Fills the one place and the whole line of a session, then checks that aborted calls leave it and
 * the last still gets its turn.
 */
import { expect, test } from 'vitest'
import { Turns } from './turns'

test('who hung up gives their place in the line to those who still wait', async () => {
  const turns = new Turns(1)
  const end = await turns.take('1.a')
  const leaving = Array.from({ length: 199 }, () => new AbortController())
  const left = leaving.map(({ signal }) => turns.take('1.a', signal))
  const next = turns.take('1.a')
  // The 199 and `next` make 200 waiting, so one more is refused.
  await expect(turns.take('1.a')).rejects.toMatchObject({ code: 'wait' })
  for (const one of leaving) one.abort()
  expect((await Promise.allSettled(left)).every(({ status }) => status === 'rejected')).toBe(true)
  end()
  await next
})
