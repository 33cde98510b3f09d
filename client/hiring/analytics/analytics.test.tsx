/*
 * Tests the hiring analytics page and the helpers behind its sections. The first test renders the
 * page on a fake service and follows clicks to the applicant list; the others call the helpers
 * directly with small inputs. FIGURES serves both the page test and the export test, so a changed
 * number there has to be followed through in both.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { addDays, todayBd } from '../../../model/dates'
import type { FunnelCount, HiringAnalytics, QuestionFigures } from '../../../model/hiring/analytics'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { funnelFilter } from '../kit/funnel-filter'
import { analyticsCsv } from './analytics-tables'
import { correlationOf } from './correlation'
import { biggestDrop } from './funnel-section'
import { HiringAnalyticsPage } from './hiring-analytics-page'
import { questionBadge, sortQuestions, tellingTone } from './sort-questions'
import { linkFilter, linkText } from './source-links'

/**
 * The percent who moved on is derived from the drop, so the two can't disagree: a drop of 70 gives
 * 30. Without a drop both are null, as for the first stage.
 */
const stage = (key: string, n: number, drop: number | null = null): FunnelCount => ({
  ...{ key, label: key, n, drop, conv: drop === null ? null : 100 - drop },
})
const FACEBOOK = { source: 'facebook', linkId: 'l1', label: 'Mirpur group' } as const
/**
 * The numbers agree with each other: 10 of 20 started is a 50% drop, 3 of 10 finished is a 70%
 * drop, and 10,000 spent on 3 hires is 3333 each.
 */
const FIGURES: HiringAnalytics = {
  funnel: [stage('views', 20), stage('started', 10, 50), stage('submitted', 3, 70)],
  sources: [
    {
      ...{ ...FACEBOOK, views: 20, applicants: 10, submitted: 3, passed: 3, hires: 3, onboarded: 3 },
      ...{ spend: 10_000, perApplicant: 1000, perHire: 3333, completion: 30, passRate: 100 },
    },
  ],
  applicants: {
    ...{ dropoff: [{ at: 'Form', n: 7 }], devices: [], heatmap: [] },
    completionMinutes: { median: null, p75: null },
  },
  time: { byJob: [], stages: [], weekly: [] },
  ...{ steps: [], questions: [], scores: [], reviewers: [] },
  fairness: { hidden: true, n: 3, groups: [], fourFifths: null },
  quality: {
    bySource: [{ key: 'facebook', hires: 3, gateL: 3, planDone: 2, stayed: 2, known: 2 }],
    byBand: [],
    byStep: [],
    byReviewer: [],
  },
  interviews: { funnel: [], noShowRate: null, medianDaysToCall: null, noShows: [] },
}

test('a figure opens the applicants behind it, as the page is filtered', async () => {
  fakeScreen()
  // Every call except the one for jobs is answered with the figures, whatever its arguments.
  const service = fakeService(({ fn }) => ({ ok: true, data: fn === 'hiring.jobs' ? [] : FIGURES }))
  const go = vi.fn()
  render(
    <AppCtx value={{ go, route: { page: 'hiring.analytics', params: {} } } as unknown as AppContext}>
      <TooltipProvider>
        <HiringAnalyticsPage page="hiring.analytics" params={{ source: 'facebook', job: 'j1' }} />
      </TooltipProvider>
    </AppCtx>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Hired: 3' }))
  // The page's default period: 90 days, counting today.
  const days = { from: addDays(todayBd(), -89), to: todayBd() }
  expect(service.sent.find(({ fn }) => fn === 'hiring.analytics')?.args).toEqual([days, 'j1', 'facebook'])
  // What every opened list has in common; each click then adds its own filter to these.
  const among = { ...days, job: 'j1', source: 'facebook', view: 'table' }
  expect(go).toHaveBeenLastCalledWith('hiring.candidates', { ...among, status: 'approved' })
  await userEvent.click(screen.getByRole('button', { name: /^Form/ }))
  // Both the status and the screen are sent, as the same screen name alone wouldn't say that the
  // application was left unsent.
  expect(go).toHaveBeenLastCalledWith('hiring.candidates', { ...among, status: 'started', stage: 'Form' })
  // 3 finished of 10 started.
  expect(screen.getByRole('button', { name: 'Finished: 30%' })).toBeTruthy()
  expect(screen.getByText('Biggest drop: 70% before “submitted”.')).toBeTruthy()
})

test('the first of the worst drops is named, and never that hires are still to begin', () => {
  const worst = (...funnel: FunnelCount[]) => biggestDrop(funnel)?.key
  // The 99 belongs to the first stage and the 100 to joined, and neither counts. That leaves b and
  // c level at 20, and the earlier one wins.
  expect(worst(stage('a', 9, 99), stage('b', 9, 20), stage('c', 9, 20), stage('joined', 0, 100))).toBe('b')
  // With drops of just 0 or null there is no worst stage to name.
  expect(worst(stage('a', 9), stage('b', 9, 0), stage('c', 9))).toBeUndefined()
})

test('a link goes by its source and its own name, and a stage leads where its people are listed', () => {
  // The link's own name is left out if it would repeat the source, or if there is no link id.
  expect([FACEBOOK, { ...FACEBOOK, label: 'Facebook' }, { ...FACEBOOK, linkId: '' }].map(linkText)).toEqual([
    'Facebook · Mirpur group',
    'Facebook',
    'Facebook',
  ])
  expect(linkFilter(FACEBOOK)).toEqual({ source: 'facebook', link: 'l1', linkLabel: 'Mirpur group' })
  // Undefined means that the stage has no list to open, whereas an empty filter opens the list
  // without narrowing it further.
  expect(['views', 'started', 'step:s1', 'reviewed', 'probation'].map(funnelFilter)).toEqual([
    undefined,
    {},
    { step: 's1' },
    { status: 'in_review' },
    undefined,
  ])
})

test('questions to rewrite come first, and few answers condemn none', () => {
  // Five answers and half of them right are the neutral defaults, so each case below differs only
  // in what it names.
  const question = (q: string, discrimination: number | null, more: Partial<QuestionFigures> = {}) =>
    ({ q, discrimination, n: 5, pctRight: 50, ...more }) as QuestionFigures
  const all = [
    question('unknown', null),
    question('poor', 0.05),
    question('easy', 0.5, { flag: 'easy', pctRight: 95 }),
    question('good', 0.3),
    question('few', 0.15, { n: 4 }),
    question('fair', 0.2),
  ]
  // The flagged question leads in spite of its 0.5. The rest go from the lowest value up, and the
  // one without a value comes last.
  expect(sortQuestions(all, 'flag').map(({ q }) => q)).toEqual([
    'easy',
    'poor',
    'few',
    'fair',
    'good',
    'unknown',
  ])
  // It has 95% right against 50% for the others, so the lowest share comes first in this order.
  expect(sortQuestions(all, 'right').at(-1)?.q).toBe('easy')
  // "few" has 0.15 but only 4 answers, so it gets no badge, while "poor" gets one with 0.05 and 5
  // answers.
  expect(all.map(one => questionBadge(one)?.text)).toEqual([
    undefined,
    'Rewrite',
    'Too easy',
    undefined,
    undefined,
    undefined,
  ])
  // The tone follows the value alone: "few" is still marked bad here, although it has no badge.
  expect(all.map(tellingTone)).toEqual(['', 'text-bad', 'text-good', 'text-good', 'text-bad', 'text-muted'])
})

test('two scores rise together or not, and one that never changes tells nothing', () => {
  const rounded = (...pairs: [number, number][]) => Number(correlationOf(pairs).toFixed(2))
  expect(rounded([1, 2], [2, 4], [3, 6])).toBe(1)
  // Both means are 2, so the products of the distances add up to -1. Divided by a spread of 2,
  // that is -0.5.
  expect(rounded([1, 3], [2, 1], [3, 2])).toBe(-0.5)
  // The second value stays at 4, so the spread is 0 and the result has to be 0 instead of NaN.
  expect(rounded([1, 4], [2, 4], [3, 4])).toBe(0)
})

test('the file holds each table under its name, with sources as their keys', () => {
  const rows = analyticsCsv(FIGURES)
  // Only title rows have a single cell; the empty rows between tables have none.
  expect(rows.filter(({ length }) => length === 1).flat()).toEqual([
    'Funnel',
    'Sources',
    'Questions',
    'Reviewers',
  ])
  // The source is written as its key, "facebook", not as the name shown on the page.
  expect(rows).toContainEqual(['facebook', 'Mirpur group', 20, 10, 3, 3, 3, 10_000, 3333])
})
