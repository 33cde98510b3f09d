/*
 * Describes three lists of waiting work: joiners who sent their details, payout changes to check,
 * and checked ones to approve. Each picks its records by status and names the method that answers
 * them. A payout change has one status at a time, so it stands in one of its two lists at most.
 */
import type { Module } from '../kernel/module'
import { waitsIn } from '../kernel/waits'
import { everyone } from './everyone'
import { mayApprove } from './joining/approve'
import { mayTakeStep, PayoutChanges } from './payouts/payouts'
import { People } from './people'

const joining = { page: 'people.joining', params: {} }
const badge = joining.page

/** What waits for those who let people in and check where they are paid. */
export const waits: Module['waits'] = {
  'people.joiner': waitsIn(People, {
    badge,
    answeredBy: 'people.approve',
    where: () => ({ status: 'Submitted' }),
    mayAnswer: mayApprove,
    by: 'name',
    // The pattern reads submittedAt out of the person's joining but binds no variable called
    // joining, so the spread below is still the page and params from the top.
    item:
      () =>
      ({ id, name, jobTitle, startDate, joining: { submittedAt = '' } }) => ({
        title: `${name} sent their details`,
        sub: jobTitle,
        since: submittedAt,
        due: startDate,
        from: { id, name },
        ...joining,
        record: null,
      }),
  }),
  'people.payout.check': waitsIn(PayoutChanges, {
    badge,
    answeredBy: 'people.payout.verify',
    where: () => ({ status: 'Requested' }),
    mayAnswer: mayTakeStep,
    by: 'at',
    item:
      call =>
      ({ person, by, at }) => {
        const { nameOf } = everyone(call)
        return {
          title: `Call ${nameOf(person)} to check their new payout account`,
          sub: '',
          since: at,
          from: { id: by, name: nameOf(by) },
          ...joining,
          record: null,
        }
      },
  }),
  'people.payout.approval': waitsIn(PayoutChanges, {
    badge,
    answeredBy: 'people.payout.approve',
    where: () => ({ status: 'Verified' }),
    mayAnswer: mayTakeStep,
    by: 'at',
    // Here the entry comes from whoever checked the account, not from whoever asked for the
    // change, and their note is the second line.
    item:
      call =>
      ({ person, verifiedBy = '', verifyNote = '', at }) => {
        const { nameOf } = everyone(call)
        return {
          title: `${nameOf(person)}'s new payout account is checked. Approve it or stop it`,
          sub: verifyNote,
          since: at,
          from: { id: verifiedBy, name: nameOf(verifiedBy) },
          ...joining,
          record: null,
        }
      },
  }),
}
