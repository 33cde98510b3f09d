/*
 * Shows the letter requests that wait for an answer and, below them, the ones settled lately.
 * LetterRequestsPanel pages through the waiting ones and offers two ways on: preparing turns the
 * request into a preset through presetFor and hands it to onPrepare, and declining puts the
 * request in state, which opens the dialog. SettledRequests loads its own list and words each
 * result through Outcome.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LetterRequest } from '../../../model/letters/requests'
import { firstName } from '../../../model/names'
import type { Page } from '../../../model/page'
import type { WaitingItem } from '../../../model/waiting'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { DialogFor } from '../../ui/dialog-for'
import { Card, Row, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import type { LetterPreset } from '../composer/letter-preset'
import { AskedLetter } from './asked-letter'
import { DeclineRequestDialog } from './decline-request-dialog'
import { RequestRow } from './request-row'

/** The letters that people ask for, and what became of the latest ones. */
export function LetterRequestsPanel({ onPrepare }: { onPrepare(preset: LetterPreset): void }) {
  // The cast tells the type checker that the items asked for under 'docs.request' carry letter
  // requests. It checks nothing at run time.
  const { items, next, more, error, reload } = usePages(
    asked => rpc('waits.list', 'docs.request', asked) as Promise<Page<WaitingItem<'docs.request'>>>,
    'waiting',
  )
  // Holds the whole request, not its id, because the dialog shows the person and the letter.
  // Undefined means that no dialog is asked for.
  const [declined, setDeclined] = useState<LetterRequest>()
  // The order of these two lines matters: after a failed first load items is missing as well, so
  // testing it first would leave the skeleton standing.
  if (!items && error) return <ErrorState error={error} retry={reload} />
  if (!items) return <SectionSkeleton rows={3} label="Loading requests" />
  return (
    <>
      {items.length ? (
        <Card className="mb-10">
          {items.map(({ record }) => (
            <RequestRow
              key={record.id}
              request={record}
              onPrepare={() => onPrepare(presetFor(record))}
              onDecline={() => setDeclined(record)}
            />
          ))}
          <MoreRows next={next} more={more} />
        </Card>
      ) : (
        <div className="mb-10">
          <EmptyState
            compact
            title="No letters waiting"
            body="When someone asks for a salary certificate, an NOC or another letter, it waits here, and you get a bell."
          />
        </div>
      )}
      <SettledRequests />
      <DialogFor value={declined}>
        {(request, open) => (
          <DeclineRequestDialog
            request={request}
            open={open}
            onClose={() => setDeclined(undefined)}
            onDeclined={() => {
              toast.success(`Declined. ${firstName(request.person)} is told why.`)
              // The declined request no longer waits, so the list is read again.
              void reload()
            }}
          />
        )}
      </DialogFor>
    </>
  )
}

/** What the letter begins with; one in their own words says what they asked for. */
function presetFor({ id, template, personId, custom, details, note, written }: LetterRequest): LetterPreset {
  // Here the letter is for the person named in written, who may be someone other than the one who
  // asked. The details, fills and signer go along as they were given, with the note beside them.
  if (written) {
    const { fills, signerId } = written
    return { template, personIds: [written.personId], requestId: id, answers: details, fills, signerId, note }
  }
  // requestId ties the letter being prepared to the request it answers.
  const preset = { template, personIds: [personId], requestId: id }
  // A listed letter has its questions in its template, so the details can serve as answers. One
  // asked for in their own words has no such questions and becomes a subject and a brief.
  if (!custom) return { ...preset, answers: details }
  const { what = '', purpose = '' } = details
  // Parts that are blank are left out of the brief before the rest is joined, one to a line. What
  // "Bank letter", no purpose and the note "By Monday" give two lines: Bank letter, then “By
  // Monday”.
  return {
    ...preset,
    subject: what,
    brief: [what, purpose, note && `“${note}”`].filter(Boolean).join('\n'),
  }
}

function SettledRequests() {
  const { items, next, more } = usePages(asked => rpc('docs.requests', asked), 'settled')
  // Covers loading, a failed load and an empty list alike: the section and its heading appear only
  // when there is something to list.
  if (!items?.length) return null
  return (
    <Section title="Last 60 days">
      <Card>
        {items.map(request => (
          <Row key={request.id} className="text-sm max-sm:flex-wrap max-sm:gap-y-0.5">
            <span className="min-w-0 truncate sm:grow">
              {request.person} · <AskedLetter request={request} />
            </span>
            <span className="shrink-0 text-compact text-muted">
              <Outcome {...request} />
            </span>
          </Row>
        ))}
      </Card>
      <MoreRows next={next} more={more} />
    </Section>
  )
}

function Outcome({ status, ref, decidedBy }: Pick<LetterRequest, 'status' | 'ref' | 'decidedBy'>) {
  if (status === 'issued') return <span className="text-good">Issued {ref}</span>
  // A status that is neither issued nor declined reads Cancelled, so a further status would need
  // its own case here.
  return status === 'declined' ? `Declined by ${decidedBy}` : 'Cancelled'
}
