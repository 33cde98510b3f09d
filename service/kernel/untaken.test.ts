/*
 * Takes up room in 20 MB files until a company has no more, then checks who may still go on and
 * that aborting gives the room back.
 */
import { expect, test } from 'vitest'
import { Untaken } from './untaken'

const FILE = 20 * 1024 * 1024

test('a company waits while it leaves much untaken; its pages go on beside its files, and others have room', () => {
  const untaken = new Untaken()
  const takeUp = (who: number, isFile: boolean) => {
    const lines: AbortController[] = []
    while (untaken.hasRoom(who, isFile)) {
      const line = new AbortController()
      untaken.add(who, FILE, line.signal)
      lines.push(line)
    }
    return lines
  }
  // Files end at 18: 340 MB held is within half of the 684 left, 360 is not within 332.
  const files = takeUp(1, true)
  expect(files.length).toBeGreaterThan(10)
  expect(untaken.hasRoom(1)).toBe(true)
  for (const other of [2, 3, 4, 5, 6, 7, 8, 9]) expect(takeUp(other, false).length).toBeGreaterThan(3)

  expect(untaken.hasRoom(1, true)).toBe(false)
  for (const line of files) line.abort()
  expect(untaken.hasRoom(1, true)).toBe(true)
})
