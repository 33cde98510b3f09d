import { expect, test } from 'vitest'
import { timesOnClock } from './clock'

test.each([
  ['Sat–Thu 9:00–18:00, 1h break', 'Sat–Thu 9 am–6 pm, 1h break'],
  ['9:30–18:00', '9:30 am–6:00 pm'],
  ['In at 00:10, 25 min after the start', 'In at 12:10 am, 25 min after the start'],
  ['Noon is 12:00', 'Noon is 12:00 pm'],
  ['3:05 pm, 2026-12-01T09:00:00+06:00, 40:20 and 1:2', '3:05 pm, 2026-12-01T09:00:00+06:00, 40:20 and 1:2'],
])('%s reads %s', (text, on12) => {
  expect([timesOnClock(text, '12'), timesOnClock(text, '24'), timesOnClock(text, '')]).toEqual([
    on12,
    text,
    text,
  ])
})
