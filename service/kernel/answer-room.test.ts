/*
 * Fills the room with answers of 20 MB to see who is refused, who still gets in, and when a
 * waiting one enters.
 */
import { expect, test, vi } from 'vitest'
import { AnswerRoom } from './answer-room'

const FILE = 20 * 1024 * 1024

test('answers that nobody takes in leave room for other companies, and its own wait until one has left', async () => {
  const room = new AnswerRoom()
  let held = 0
  // Stops at 13: with 260 MB held, another would make 280, more than the 252 still free.
  while (room.take(1, FILE)) held++
  expect(held).toBeGreaterThan(10)
  expect(held).toBeLessThan(20)
  expect(room.take(1, 5000)).toBe(true)
  for (const other of [2, 3, 4, 5])
    for (let own = 0; own < 4; own++) expect(room.take(other, FILE)).toBe(true)

  const enter = vi.fn()
  const waiting = room.wait(1, FILE).then(enter)
  room.leave(2, FILE)
  await Promise.resolve()
  expect(enter).not.toHaveBeenCalled()
  for (let left = 0; left < held; left++) room.leave(1, FILE)
  await waiting
})
