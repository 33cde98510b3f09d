/*
 * Lists the letters a person asked for, with the outcome of each, and lets them cancel those still
 * pending. The list belongs to the parent: cancelling calls the server and then awaits the
 * parent's reload, which brings the new status. With no requests it draws nothing, so the card and
 * its tour anchor are absent.
 */
import type { LetterRequest } from '../../../model/letters/requests'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Card, Row } from '../../ui/layout'
import { writtenDay } from '../day-of'
import { AskedLetter } from '../requests/asked-letter'

interface MyRequestsProps {
  requests: LetterRequest[]
  onChanged(): Promise<unknown>
}

/** The letters that somebody asked for lately, and how far each one is. */
export function MyRequests({ requests, onChanged }: MyRequestsProps) {
  const { busy, step } = useStep()
  if (!requests.length) return null
  const cancel = (id: string) =>
    step(id, async () => {
      await rpc('docs.request.cancel', id)
      // Runs only after the cancellation succeeded; a failed call leaves the list as it was.
      await onChanged()
    })
  return (
    <Card tour="docs-asked" className="mb-6">
      {requests.map(request => (
        <Row key={request.id}>
          <span className="min-w-0 grow">
            <span className="line-clamp-2 font-medium text-sm">
              <AskedLetter request={request} />
            </span>
            <span className="block text-compact text-muted">
              <Outcome request={request} />
            </span>
          </span>
          {request.status === 'pending' && (
            <Button variant="ghost" size="sm" disabled={Boolean(busy)} onClick={() => cancel(request.id)}>
              Cancel
            </Button>
          )}
        </Row>
      ))}
    </Card>
  )
}

function Outcome({ request: { status, at, ref, reason, written } }: { request: LetterRequest }) {
  switch (status) {
    case 'pending':
      return `Asked ${writtenDay(at)}. The People admin will issue it or tell you why not.`
    case 'issued':
      // The pointer to the inbox below is added only when written isn't set; otherwise the line
      // ends after the reference.
      return (
        <span className="text-good">
          Issued as {ref}.{!written && " It's below."}
        </span>
      )
    case 'declined':
      return <span className="text-warn">Declined: {reason}</span>
    case 'cancelled':
      return 'Cancelled'
  }
}
