/*
 * Lists what waits for a decision on grades: open proposals, and job offers outside their band.
 * Each kind has a filter for whose list it appears on and a function that turns a record into a
 * card with a title, a page to open and an action to take. That function is made once for a call
 * and then used for each record.
 */
import { formatTaka } from '../../../model/money-text'
import { waitingAct } from '../../../model/waiting'
import type { Module } from '../../kernel/module'
import { waitsIn } from '../../kernel/waits'
import { everyone } from '../../people'
import { JobGrades } from '../jobs/job-grades'
import { GradeChanges, Proposals } from './grade-changes'
import { proposalInFull } from './proposal-text'

export const waits: Module['waits'] = {
  'grades.proposal': waitsIn(Proposals, {
    badge: 'people.grades',
    answeredBy: 'grades.change.decide',
    // nobody but an owner decides on themselves, or on what they proposed
    where: ({ me }) => ({
      isOpen: true,
      ...(me.role !== 'owner' && { by: { not: me.id }, about: { not: me.id } }),
    }),
    by: 'at',
    item(call) {
      const { nameOf } = everyone(call)
      return proposal => {
        const { id, by, at, about } = proposal
        // Only what is still pending counts: the title, the total and the ids to approve all come
        // from this one list, so the button approves what the card describes.
        const changes = call.records(GradeChanges).find({ proposal: id, status: 'pending' })
        const ids = changes.map(change => change.id)
        // A single change is approved with a way to undo it, for which its id is needed; several
        // together are approved without one.
        const [only = '', ...others] = ids
        // With no pending change left there is no day to show, and the card goes without its
        // dates.
        const from = changes[0]?.effective
        return {
          title: proposalInFull(call, proposal, changes),
          sub: about ? (changes[0]?.reason ?? '') : '',
          since: at,
          ...(from && { about: { start: from, end: from } }),
          from: { id: by, name: nameOf(by) },
          page: about ? 'people.profile' : 'people.grades',
          params: (about ? { id: about, part: 'grade' } : { changes: '1' }) as Record<string, string>,
          act: waitingAct(
            'grades.change.decide',
            [ids, { approve: true }],
            {
              label: 'Approve',
              done: others.length
                ? 'Approved. Each letter is in their Records.'
                : `Approved. ${nameOf(changes[0]?.personId ?? '')}'s letter is written in a few seconds.`,
            },
            others.length
              ? undefined
              : { args: [ids, { approve: true, undo: true }], fn: 'grades.change.undo', id: only },
          ),
          record: null,
        }
      }
    },
  }),
  'grades.offer': waitsIn(JobGrades, {
    answeredBy: 'grades.job.review',
    // An offer doesn't wait for whoever made it, unless that is an owner.
    where: ({ me }) => ({ isOpen: true, ...(me.role !== 'owner' && { by: { not: me.id } }) }),
    by: 'at',
    item(call) {
      const { nameOf } = everyone(call)
      // The revision goes along with the id, so the action names the state of the job that this
      // card was made from.
      return ({ id, rev, job, offer, reason, by, at }) => ({
        title: `${nameOf(by)} offers ${formatTaka(offer)} for ${job || 'a job'}, outside its band`,
        sub: reason,
        since: at,
        from: { id: by, name: nameOf(by) },
        page: 'hiring.job',
        params: { id },
        act: waitingAct('grades.job.review', [id, rev], { label: 'Looks fine', done: 'Checked.' }),
        record: null,
      })
    },
  }),
}
