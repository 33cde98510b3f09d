import { shortDay } from '../../../model/dates'
import { timeText } from '../../../model/time/pattern-words'
import type { Found, Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** Whoever works here and is called so, where that can only be one. */
export async function colleagueCalled(work: Work, typed: string) {
  const [colleague, ...others] = work.called(await work.ask('people.dir'), ({ name }) => name, typed)
  return colleague && !others.length ? work.person(colleague.id, colleague.name) : undefined
}

/** Where whom they meet is nobody outside: meetings among colleagues aren't kept here. */
export async function noMeetingWith(work: Work, typed: string): Promise<Found | undefined> {
  const colleague = await colleagueCalled(work, typed)
  return colleague ? { text: `I know of no meeting with ${colleague}.` } : applicantCalled(work, typed)
}

/** "When do I meet Sumaiya Haque?", "note for Sumaiya Haque: speaks Norwegian": nothing in that tells an applicant from a lead. */
export async function applicantCalled(work: Work, typed: string): Promise<Found | undefined> {
  const { groups } = await work.ask('search.all', typed, { only: 'candidates', limit: 1 })
  const [applicant] = groups.flatMap(({ items }) => items)
  if (!applicant) return undefined
  const { items = [] } = (await whereOpen(work.ask('hiring.calls', { which: 'upcoming' }))) ?? {}
  const interviews = items.filter(
    ({ status, people }) =>
      status === 'scheduled' && people.some(({ applicationId }) => applicationId === applicant.params?.id),
  )
  const when = interviews.map(
    ({ startsAt }) => `${shortDay(startsAt.slice(0, 10), true)}, ${timeText(startsAt.slice(11, 16))}`,
  )
  const link = work.link(applicant.title, applicant.page, applicant.params)
  return {
    text: [
      `${link} is an applicant: ${applicant.sub}.`,
      when.length
        ? `The interview is on ${when.join(' and ')}.`
        : 'No interview is planned that you can see.',
      'Notes on applicants are written on their application.',
    ].join(' '),
    found: '1 applicant',
    isWritten: true,
  }
}
