/*
 * Checks that moving an interview to another day changes the facts inside an edited email and
 * leaves the rest alone.
 */
import { expect, test } from 'vitest'
import { interviewEmail, withNewFacts } from './interview-email'

test('an invitation in their own words names the day on which the interview is', () => {
  const planned = { at: '2027-02-08T11:00', link: 'https://meet.test/a' }
  const { body } = interviewEmail({
    ...{ ...planned, first: 'Rina', job: 'Merchandiser', company: 'Meghna', me: 'Nila' },
    ...{ isUpdate: false, blind: false },
  })
  // The added sentence must survive, which shows that lines were swapped inside this text and the
  // suggestion wasn't written anew.
  const own = `${body}\nPlease bring samples.`
  const moved = withNewFacts(own, planned, { ...planned, at: '2027-02-10T15:30' })
  expect(moved).toMatch(
    /When: \S+ 10 Feb.* 3:30 pm[\s\S]+Join here: https:\/\/meet.test\/a[\s\S]+bring samples/,
  )
  expect(moved).not.toMatch(/8 Feb/)
})
