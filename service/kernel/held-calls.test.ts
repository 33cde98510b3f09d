/*
 * Holds made-up calls and asks checkRoom whether their sender would be refused. The counts live in
 * the module, so each part must let go of its calls before the next can start with free room.
 */
import type { IncomingMessage } from 'node:http'
import { expect, test } from 'vitest'
import { checkRoom, hold, holdMore, letGo } from './held-calls'

const KB = 1024
const sent = (who: number | string, size: number) => {
  const call = {} as IncomingMessage
  hold(call, who)
  holdMore(call, size)
  return call
}
const isRefused = (call: IncomingMessage) => {
  try {
    checkRoom(call)
  } catch {
    return true
  }
  return false
}

test('10,000 people of one company may send at one moment, beside a company that sends all it can', () => {
  // Each counts 16 KB for itself and 50 KB more: 660,000 KB in all, less than the 912,864 KB still
  // free.
  const morning = Array.from({ length: 10_000 }, () => sent(1, 50 * KB))
  expect(morning.some(isRefused)).toBe(false)
  for (const call of morning) letGo(call)

  const flood: IncomingMessage[] = []
  // At 30,016 KB each, the 27th call is the first to leave less free than the company holds.
  while (!flood.some(isRefused)) flood.push(sent(2, 30_000 * KB))
  const orders = Array.from({ length: 200 }, () => sent('outside 1', 5 * KB))
  expect(orders.some(isRefused)).toBe(false)
  for (const call of flood) letGo(call)
  expect(isRefused(sent(2, 30_000 * KB))).toBe(false)
})
