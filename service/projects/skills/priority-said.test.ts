/*
 * Pins down which words count as a priority and what remains once they are cut: set apart by a
 * comma or colon they go, within the sentence they stay, and a denied one counts for nothing.
 */
import { expect, test } from 'vitest'
import { priorityCalled, withoutPriority, withUrgencyApart } from './priority-said'

test.each([
  ['call the buyer, high priority', 2, 'call the buyer'],
  ['low priority: call the buyer', 4, 'call the buyer'],
  ['buyer ke phone, joruri', 1, 'buyer ke phone'],
  ['call the buyer urgently', 1, 'call the buyer urgently'],
  ['not urgent: call Zara', undefined, 'not urgent: call Zara'],
])('“%s” has priority %s', (said, priority, title) => {
  expect(priorityCalled(said)).toBe(priority)
  expect(withoutPriority(said)).toBe(title)
})

// `priority` is empty unless the urgent word stands right before the task.
test.each([
  ['make her an urgent task to call the buyer', 'make her a task to call the buyer', 'urgent'],
  ['rubel ke ekta joruri kaj den', 'rubel ke ekta kaj den', 'joruri'],
  ['call the buyer, urgent', 'call the buyer, urgent', ''],
])('“%s” asks for a task', (said, typed, priority) => {
  expect(withUrgencyApart(said)).toEqual({ typed, priority })
})
