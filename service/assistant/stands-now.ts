/*
 * Words in one sentence how a leave request or a project issue stands now. The function name in
 * `seen` picks both what is asked again and the sentence made from the answer, so a key of `SAID`
 * has to be the name of the function whose answer it words.
 */
import type { Seen } from '../../model/as-seen'
import { rangeWithYear } from '../../model/dates'
import type { AnswerOf } from '../../model/rpc'
import { LEAVE_STATUSES } from '../../model/time/leave-request'
import { lowerFirst, plural } from '../../model/words'
import type { Work } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'

const SAID = {
  'time.leave.get': (work: Work, { id, start, end, status }: AnswerOf<'time.leave.get'>) =>
    `It is now ${work.link(rangeWithYear(start, end, work.today), 'time.leave', { id })}: ${lowerFirst(LEAVE_STATUSES[status].word)}.`,
  'projects.issue': (work: Work, item: AnswerOf<'projects.issue'>) => {
    const { id, key, title, assigneeName, doneAt, comments } = item
    const talk = comments.length ? `, with ${plural(comments.length, 'comment')}` : ''
    const whose = doneAt ? 'done' : `with ${assigneeName || 'nobody'}`
    return `${work.link(`${key} ${title}`, 'projects.issue', { id })} is ${whose} now${talk}.`
  },
}

/** How something stands that somebody else went on with, where they may still see it. */
export async function standsNow(work: Work, seen: Seen | undefined) {
  // Without a sentence to put it in, nothing is asked at all; the check also makes the cast of
  // `fn` below true.
  if (!seen || !(seen.fn in SAID)) return ''
  const fn = seen.fn as keyof typeof SAID
  const answer = await whereOpen(work.ask(fn, ...(seen.args as [string])))
  return answer ? SAID[fn](work, answer as never) : ''
}
