/*
 * Checks askedOfYou in two ways: whole questions go through runVexo in a staffed company where one
 * person has an open review, and a few sentences go straight to `hears`, which must turn them
 * down. The company is opened once, shared by the tests and closed after them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { Reviews } from '../reviews/review-records'
import { askedOfYou } from './asked-of-you-skill'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  const reason = {
    key: 'legal.week_max',
    level: 'warn',
    outcome: 'FLAG',
    eventIds: [],
    facts: ['66 h worked'],
  }
  company.inside(call =>
    call.records(Reviews).add({
      ...{ personId: company.ids.rafi, period: 'week', day: '2026-11-21', status: 'open', thread: [] },
      ...{ reasons: [reason], openedAt: '2026-11-28T04:00:00Z', personAskedAt: '2026-11-28T04:00:00Z' },
    } as never),
  )
})
afterAll(() => company.close())

// In these patterns `.` stops at a line break, so `.*\n- 66 h worked` wants the hours right below
// the opening line.
test.each([
  [
    'rafi',
    'what does Tanvir want to know from me about the week of 21 nov?',
    /Tanvir Ahmed\*\*, your manager.*\n- 66 h worked/,
  ],
  ['rafi', 'tanvir bhai amar kache ki jante chaise?', /66 h worked/],
  [
    'rafi',
    'it says tell your manager what happened, what did i do?',
    /^Your manager is to hear.*\n- 66 h worked/,
  ],
  // only whoever leads them asks about their hours
  ['rafi', 'what did Lipi ask me?', /^Nothing from Lipi Akter waits/],
  ['lipi', 'what question is waiting for me?', /^Nothing waits for your answer/],
])('%s asks “%s”', async (who, text, answer) => {
  const { reply } = await runVexo(company, who, { text })
  expect(reply.text).toMatch(answer)
})

// The first two stop at WANTS_IT_DONE. The third gets past it, but no form fits, as nobody asks
// "me".
test.each(['what did Tanvir ask me to approve?', 'what did Tanvir ask us to do', 'what did I ask Tanvir?'])(
  '“%s” looks for no question',
  text => expect(askedOfYou.hears?.(text)).toBeUndefined(),
)
