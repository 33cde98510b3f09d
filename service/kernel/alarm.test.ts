/*
 * Drives the alarm with wake functions that record each company, so the order of waking can be
 * compared. The first two tests call `ring` themselves; the third leaves that to the alarm's own
 * timer, under a faked clock.
 */
import { expect, test, vi } from 'vitest'
import { Alarm } from './alarm'

test('a company whose jobs are being done is woken again only afterwards', async () => {
  const now = Date.parse('2026-12-01T04:00:00Z')
  const due = new Date(now).toISOString()
  const woken: number[] = []
  const finish: ((next: null) => void)[] = []
  const alarm = new Alarm(
    () => now,
    company => {
      woken.push(company)
      return new Promise(resolve => finish.push(resolve))
    },
  )
  alarm.set(1, due)
  const first = alarm.ring()
  // somebody changes something while a mail is on its way
  alarm.set(1, due)
  alarm.set(2, due)
  // Company 1 keeps its new due time but isn't idle until its first wake settles, so this ring
  // takes only company 2.
  const second = alarm.ring()
  expect(woken).toEqual([1, 2])

  // `splice` empties the list, so `finish[0]` below belongs to the third wake.
  for (const done of finish.splice(0)) done(null)
  await Promise.all([first, second])
  const third = alarm.ring()
  expect(woken).toEqual([1, 2, 1])
  finish[0]?.(null)
  await third
  alarm.stop()
})

test('what is due is done once what it needs is there', async () => {
  const woken: number[] = []
  const alarm = new Alarm(Date.now, async company => {
    woken.push(company)
    return null
  })
  let isRead = () => {}
  const held = alarm.holdFor(1, new Promise<void>(resolve => (isRead = resolve)))
  for (const company of [1, 2]) alarm.set(company, '2026-12-01T04:00:00Z')
  await alarm.ring()
  expect(woken).toEqual([2])
  isRead()
  await held
  await alarm.ring()
  expect(woken).toEqual([2, 1])
  alarm.stop()
})

test('a quiet night between now and the next job is slept through in steps', async () => {
  vi.useFakeTimers({ now: Date.parse('2026-12-01T14:00:00Z') })
  const woken: number[] = []
  const alarm = new Alarm(Date.now, async company => {
    woken.push(company)
    return null
  })
  alarm.set(1, '2026-12-02T04:00:00Z')
  // The job is 14 hours off and no timer runs longer than one, so 13 rings find nothing due and
  // plan again.
  await vi.advanceTimersByTimeAsync(13 * 3_600_000)
  expect(woken).toEqual([])
  await vi.advanceTimersByTimeAsync(3_600_000)
  expect(woken).toEqual([1])
  alarm.stop()
  vi.useRealTimers()
})
