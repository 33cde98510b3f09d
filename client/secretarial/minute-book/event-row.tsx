/*
 * Draws one event of the minute book: its title and status, the facts about it, its papers and the
 * one step it needs next. The status decides most of what appears. Recording goes to `decide`,
 * while steps that open a dialog go to `begin`, shared by the button, the menu and the paper
 * chips. Refused signatures and withdrawn papers get a line of their own when there are some.
 */
import { joinNames } from '../../../model/names'
import type { CosecEvent } from '../../../model/secretarial/book'
import { unsignedOf } from '../../../model/secretarial/issue/unsigned'
import { paperDate } from '../../../model/secretarial/phrases'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { MetaLine } from '../../ui/layout'
import { useBook } from '../use-book'
import { EventMenu } from './event-menu'
import { EventPapers } from './event-papers'
import { statusOf } from './event-status'
import type { EventStep } from './use-event-steps'

interface EventRowProps {
  event: CosecEvent
  begin(step: EventStep): void
}

export function EventRow({ event, begin }: EventRowProps) {
  const { label, tone } = statusOf(event)
  // A missing `withdrawnDocs` counts as 0, which hides the link to withdrawn papers.
  const { title, date, status, data, voidReason, signedBy, withdrawnDocs = 0 } = event
  return (
    <div role="listitem" className="px-4 py-3.5">
      <div className="flex items-start gap-1">
        <div className="flex min-w-0 grow flex-wrap items-start gap-x-4 gap-y-2">
          <div className="min-w-0 grow basis-72">
            <h3 className="flex flex-wrap items-center gap-x-2.5 gap-y-1 font-medium text-sm">
              {title}
              <Badge tone={tone}>{label}</Badge>
            </h3>
            <MetaLine
              items={[
                paperDate(date),
                data.items.map(item => item.title).join('; '),
                status === 'void' && voidReason,
                status === 'signed' && signedBy && `Signed: ${signedBy}`,
              ]}
            />
          </div>
          <NextStep event={event} begin={begin} />
        </div>
        <EventMenu event={event} begin={begin} />
      </div>
      <Refusal event={event} />
      <EventPapers event={event} onEmail={paper => begin({ what: 'email', paper })} />
      {withdrawnDocs > 0 && <WithdrawnPapers event={event.id} count={withdrawnDocs} />}
    </div>
  )
}

/** It was recorded as passed before somebody who was counted answered. */
function Refusal({ event: { id, status, data } }: { event: CosecEvent }) {
  // The book is read before the return below, because hooks have to run on every render.
  const { declined } = unsignedOf(useBook().view.b, id)
  // Only people listed in `assent` matter, since the decision was counted with them. If A and B
  // declined and the assent lists A and C, only A is named. A meeting without an assent list
  // counts nobody, so no warning appears.
  const counted = declined.filter(person => data.meeting.assent?.includes(person.id))
  if (status !== 'signed' || !counted.length) return null
  return (
    <p className="mt-2 text-bad text-compact">
      {joinNames(counted.map(({ name }) => name))} answered that they won't sign this. If it didn't pass
      without them, undo this decision.
    </p>
  )
}

/**
 * Offers at most one button. Called and undone events lead to recording, a held one to filing the
 * signed scan, and the other states need nothing more from here. Letters leave first, as they have
 * no decisions to record.
 */
function NextStep({ event, begin }: EventRowProps) {
  const { decide } = useBook()
  const { kind, status } = event
  if (kind === 'letter') return null
  // The event goes along so that the decision is recorded for this meeting; "New decision" in the
  // minute book passes a kind alone.
  const record = () => decide({ kind, event })
  if (status === 'called') return <Button onClick={record}>Record decisions</Button>
  if (status === 'undone') return <Button onClick={record}>Fix and record again</Button>
  if (status !== 'held') return null
  return (
    <Button variant="outline" onClick={() => begin({ what: 'sign', event })}>
      Signed on paper
    </Button>
  )
}

/**
 * These papers are counted on the event and listed elsewhere. The link opens the withdrawn view of
 * the documents page, narrowed to this event by `cosec_event:` and its id.
 */
function WithdrawnPapers({ event, count }: { event: string; count: number }) {
  const { go } = useApp()
  return (
    <p className="mt-2 text-compact">
      <LinkButton
        quiet
        onClick={() => go('documents.hub', { view: 'withdrawn', link: `cosec_event:${event}` })}
      >
        {plural(count, 'paper')} withdrawn
      </LinkButton>
    </p>
  )
}
