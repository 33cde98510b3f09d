/*
 * Takes a question about a statement from asking to answering. `askAbout` stores it as open, with
 * a copy of the line it is about, and tells the owners who can answer; `answerQuestion` closes it,
 * records a correction if there is one, and tells the person who asked. Both find the possible
 * answerers through `answerersOf`, so those told are chosen by the same rule as those allowed to
 * answer. In both, the checks come before the first write.
 */
import { laterOf, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { checkStillWaits, companyOwners, everyone } from '../../people'
import { checkSeesStatement, isOwner } from '../sight'
import { CORRECTION, Entries } from '../statements/entry-records'
import { firstOpenMonth } from '../statements/open-months'
import { linesOf, lineTitle } from '../statements/statement-lines'
import { statementLink } from '../statements/statement-link'
import { checkIsWithinReach } from '../statements/within-reach'
import { Questions } from './question-records'

/** People ask about their own statement, where somebody else can answer. */
export const mayAsk = (call: ReadCall, person: string) =>
  person === call.me.id && answerersOf(call, person).length > 0

/**
 * Leaves out the person asking and owners without a sign-in. With owners A and B who both sign in,
 * a question from A goes to B; if A is the only owner, the list is empty and `mayAsk` is false.
 */
const answerersOf = (call: ReadCall, person: string) =>
  companyOwners(call).filter(id => id !== person && everyone(call).byId.get(id)?.signIn)

/** How many questions wait for the caller. */
export const questionsToAnswer = (call: ReadCall) =>
  isOwner(call) ? call.records(Questions).count({ status: 'Open', person: { not: call.me.id } }) : 0

interface Asked {
  month: string
  person: string
  /** as the statement shows it, or empty for all of it */
  line: string
  question: string
}

export function askAbout(call: ChangeCall, { month, person, line, question }: Asked) {
  checkSeesStatement(call, person)
  // Being able to see a statement is not enough to ask about it: an owner who looks at somebody
  // else's is turned away here.
  if (person !== call.me.id)
    refuse('People ask about their own statement. An owner corrects one directly.', 'forbidden')
  // The person is the caller by now, so this turns only on whether anybody is left to answer.
  if (!mayAsk(call, person)) refuse('You are the only owner, so nobody else could answer.')
  if (!question) refuse('Write your question.')
  checkIsWithinReach(call, month)
  // The line arrives as its displayed title, not as an id, so titles are built again and compared
  // exactly. Any change to the title since the page was opened means no match.
  const found = linesOf(call, month, person).find(one => lineTitle(call, one) === line)
  if (line && !found)
    refuse('This line has changed since you opened the statement. Open it again, then ask.', 'stale')
  // A copy, so the question still shows what was asked about when the statement's lines change
  // later.
  const about = found ? { partLabel: found.partLabel, lead: found.lead, amount: found.amount } : null
  call.records(Questions).add({
    ...{ month, person, about, question, raisedAt: call.now.toISOString() },
    ...{ status: 'Open', resolvedBy: '', answer: '', adjustment: null, adjustMonth: '' },
  })
  notify(call, {
    ...{ to: answerersOf(call, person), kind: 'review', event: 'incentives.asked' },
    link: 'incentives.disputes',
    text: `${call.me.name} asks about their incentives for ${monthYear(month)}`,
  })
}

/** A correction that comes with the answer counts in the question's month, or in the first one after the approved ones. */
export function answerQuestion(
  call: ChangeCall,
  id: string,
  { answer, adjustment }: { answer: string; adjustment: number | null },
) {
  const { person, month, status, resolvedBy } = call.seen(Questions).need(id)
  // Has to stand before the writes, since a second run through them would add another correction.
  checkStillWaits(call, { waits: status === 'Open', decidedBy: resolvedBy })
  const able = answerersOf(call, person)
  if (!able.includes(call.me.id))
    refuse(
      person === call.me.id
        ? `This is your own question. Ask ${joinNames(able.slice(0, 3).map(everyone(call).nameOf), 'or')} to answer it.`
        : 'Owners answer questions about statements.',
      'forbidden',
    )
  if (!answer) refuse('Say which rule applies, so that they can follow it.')
  // With a question about 2025-03 and 2025-05 as the first open month, the correction counts in
  // 2025-05; if 2025-02 is still open, it stays in 2025-03. An adjustment of 0 or null leaves the
  // month empty.
  const adjustMonth = adjustment ? laterOf(month, firstOpenMonth(call)) : ''
  if (adjustment)
    call.records(Entries).add({
      ...{ ...CORRECTION, person, month: adjustMonth, value: adjustment, question: id },
      ...{ note: `After a question about ${monthYear(month)}`, by: call.me.id, at: call.now.toISOString() },
    })
  // `adjustment || null` stores 0 as null, in line with no entry being added for it.
  call.records(Questions).change(id, {
    ...{ status: 'Answered', resolvedBy: call.me.id, answer, adjustment: adjustment || null, adjustMonth },
  })
  notify(call, {
    ...{ to: person, kind: 'decision', event: 'incentives.answered', link: statementLink(month, person) },
    text: `${call.me.name} answered your question about ${monthYear(month)}${adjustment ? `: ${formatTaka(Math.abs(adjustment))} is ${adjustment > 0 ? 'added' : 'taken off'} in ${monthYear(adjustMonth)}` : ''}`,
  })
}
