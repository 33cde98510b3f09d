/*
 * Checks how clock times in the form turn into moments, which problem keeps a notice from being
 * posted, and what is sent from a copied or unfinished form. The present moment is fixed and
 * passed in, so no result depends on the day the tests run.
 */
import { expect, test } from 'vitest'
import type { SentNotice } from '../../../model/notices/notice'
import { blankForm, endFromPreset, type NoticeForm, noticeFormFrom, problemIn, saveOf } from './notice-form'

/** four in the afternoon in Dhaka */
const now = new Date('2026-12-01T10:00:00Z')
const form = (more: Partial<NoticeForm> = {}): NoticeForm => ({
  ...blankForm(now),
  ...{ title: 'Hello', audience: { everyone: true } },
  ...more,
})

// Dhaka is six hours ahead of UTC, so 23:59 there is 17:59Z. A start at 23:59 that ends "today"
// would end at the very minute it starts, which counts as no end at all.
test.each([
  [{ endPreset: 'today' }, '2026-12-01T17:59:00.000Z'],
  [{ endPreset: '3d' }, '2026-12-04T10:00:00.000Z'],
  [{ endPreset: 'custom', endsAt: '2026-12-02T09:00' }, '2026-12-02T03:00:00.000Z'],
  [{ endPreset: '1w', startsLater: true, startsAt: '2026-12-03T09:00' }, '2026-12-10T03:00:00.000Z'],
  [{ endPreset: 'today', startsLater: true, startsAt: '2026-12-03T23:59' }, undefined],
  [{ endPreset: 'custom', endsAt: '' }, undefined],
] satisfies [Partial<NoticeForm>, string | undefined][])('%o ends at %s', (more, end) => {
  expect(endFromPreset(form(more), now)?.toISOString()).toBe(end)
  expect(problemIn(form(more), 3, now)?.text).toBe(end ? undefined : 'Pick when it ends, after it starts.')
})

test.each([
  ['2026-12-04', 'It starts after the day to acknowledge it by. Pick a later one.'],
  ['2026-12-05', undefined],
  ['2026-12-08', undefined],
  ['2026-12-09', 'It ends before the day to acknowledge it by. Show it until then.'],
])('people have a notice on the day by which it wants an answer: %s', (ackBy, problem) => {
  // Three days from 5 December 09:00 end on 8 December 09:00, so the 5th and the 8th are the
  // outermost days that pass.
  const planned = { startsLater: true, startsAt: '2026-12-05T09:00', endPreset: '3d', ackBy } as const
  expect(problemIn(form({ ...planned, level: 'important' }), 3, now)?.text).toBe(problem)
  // The blank form's level is info, which asks for no answer, so saveOf empties ackBy and the same
  // days raise nothing.
  expect(problemIn(form(planned), 3, now)).toBeUndefined()
})

test("a copy of somebody else's notice to everyone asks again whom it is for", () => {
  const audienceOf = (mine: boolean) =>
    noticeFormFrom({ ...form(), mine } as unknown as SentNotice, { copy: true }, now).audience
  expect([audienceOf(true), audienceOf(false)]).toEqual([{ everyone: true }, {}])
})

test('a start that is missing is asked for, and never sent', () => {
  const unfinished = form({ startsLater: true, startsAt: '' })
  expect(problemIn(unfinished, 3, now)?.text).toBe('Pick when it starts.')
  // Without a valid start no end can be worked out either, so saveOf falls back to seven days
  // after now.
  expect(saveOf(unfinished, now)).toMatchObject({ startsAt: '', endsAt: '2026-12-08T10:00:00.000Z' })
})
