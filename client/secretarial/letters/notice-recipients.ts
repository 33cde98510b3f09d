/*
 * Picks from the company book the people to whom a notice is offered by email, judging by its
 * answers; for other kinds of paper the list is empty.
 */
import { answerText } from '../../../model/secretarial/answers'
import type { BookPerson } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { LetterInHand } from './use-letter'

/** Whom an official notice concerns: the member to whom it's written, else all members or directors. */
export function noticeRecipients(
  { spec, letter: { answers } }: Pick<LetterInHand, 'spec' | 'letter'>,
  view: BookView,
): BookPerson[] {
  if (spec.kind !== 'official-notice') return []
  const member = view.byId.get(answerText(answers, 'holderId'))
  // A public notice goes on to its audience even if it names a member.
  if (member && !spec.notice) return [member]
  const audience = answerText(answers, 'audience').toLowerCase()
  // No audience means the members. "All directors" matches neither word and leaves them out.
  const members = !audience || /member|shareholder/.test(audience) ? view.members : []
  const directors = audience.includes('director') ? view.directors : []
  // Directors come first, and the Set drops a repeated person object.
  return [...new Set([...directors, ...members])]
}
