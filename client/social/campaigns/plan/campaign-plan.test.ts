/*
 * Pins down how a plan is read from the assistant's answer and which days it covers.
 */
import { expect, test } from 'vitest'
import { daysToPlan, parseCampaignPlan } from './campaign-plan'

/**
 * Surrounds the list with chatter, as an answer may.
 */
const answer = (...posts: object[]) => `Here it is:\n${JSON.stringify(posts)}\nGood luck!`

// Places count the dropped rows too, hence 2 and 3. The time "9:30" lacks a digit and becomes
// 10:00.
test('a plan is read out of an answer, without what is no post on a day', () => {
  const post = { date: '2026-12-03', time: '18:30', text: 'Open day', x: '', idea: 'The gate' }
  expect(
    parseCampaignPlan(
      answer({ ...post, date: '2026-12-3' }, { ...post, text: null }, post, {
        ...post,
        time: '9:30',
        idea: undefined,
      }),
    ),
  ).toEqual([
    { ...post, place: 2, keep: true },
    { ...post, place: 3, keep: true, time: '10:00', idea: '' },
  ])
})

// In the third case the cut runs from the first bracket to the last, takes in the chatter between,
// and doesn't parse.
test.each(['', 'No plan today.', `${answer({ date: '2026-12-03', text: 'Hi' })} [1]`, '[null, 3]'])(
  'an answer without a list of posts holds none: %s',
  text => expect(parseCampaignPlan(text)).toEqual([]),
)

test('a campaign is planned from tomorrow on, also when it runs already or is over', () => {
  const plan = (startsOn: string, endsOn: string) =>
    Object.values(daysToPlan({ startsOn, endsOn }, '2026-12-10'))
  // Still to come: both dates stay as they are.
  expect(plan('2027-01-01', '2027-01-31')).toEqual(['2027-01-01', '2027-01-31'])
  expect(plan('2026-12-01', '2026-12-20')).toEqual(['2026-12-11', '2026-12-20'])
  // Over already: thirty days from tomorrow.
  expect(plan('2026-11-01', '2026-11-30')).toEqual(['2026-12-11', '2027-01-09'])
  expect(plan('', '')).toEqual(['2026-12-11', '2027-01-09'])
})
