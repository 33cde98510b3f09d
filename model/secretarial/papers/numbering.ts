import { answerText } from '../answers'
import type { BookView } from '../book-view'
import { decidedEvents } from '../decided-events'
import type { PaperContext } from '../event-paper'
import { onLeave } from './signers'

/** Minutes count what every board meeting begins with, before they come to the first decision. */
export function firstDecisionNo(context: PaperContext) {
  if (context.kind === 'circular') return 1
  if (context.kind !== 'board') return 2
  const { circulars } = context
  return (
    3 + Number(onLeave(context).length > 0) + Number(confirmsMinutes(context)) + Number(circulars.length > 0)
  )
}

export const confirmsMinutes = ({ prev, no }: PaperContext) => Boolean(prev) || no > 1

/** "5/06/2026": the meeting, the item of its minutes, the year */
export const resolutionNo = (context: PaperContext, index: number) =>
  [context.no, String(firstDecisionNo(context) + index).padStart(2, '0'), context.date.slice(0, 4)].join('/')

/** The day that the last approved accounts name for who may vote and is paid. */
export function recordDateOf(view: BookView, date: string) {
  const approvals = decidedEvents(view)
    .filter(event => event.date <= date)
    .flatMap(({ data }) => data.items)
    .filter(({ key, passed }) => key === 'accounts-approve' && passed !== false)
  return approvals.map(({ answers }) => answerText(answers, 'record')).find(Boolean)
}

/** Otherwise 95% of the votes consent to a short notice. */
export const needsEveryMember = ({ kind, items }: Pick<PaperContext, 'kind' | 'items'>) =>
  kind === 'agm' || items.some(({ special }) => special)
