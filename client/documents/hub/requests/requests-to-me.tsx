/*
 * Shows the documents the reader is expected to provide, one row each with a button to upload. It
 * keeps no state: the requests come in as props and the id of the chosen one goes out through
 * onUpload. A request with a name in by_name reads as asked by that person, and one without reads
 * as something still missing.
 */
import { Inbox } from 'lucide-react'
import { shortDate } from '../../../../model/dates'
import type { DocumentRequest } from '../../../../model/documents/hub'
import { Button } from '../../../ui/button'
import { Card } from '../../../ui/layout'

interface RequestsToMeProps {
  requests: DocumentRequest[]
  /** lets the reader pick the file that answers a request */
  onUpload(request: string): void
}

/** What others wait for from the reader. */
export function RequestsToMe({ requests, onUpload }: RequestsToMeProps) {
  // Nothing at all is drawn for an empty list, so neither an empty card nor its bottom margin
  // takes up space.
  if (!requests.length) return null
  return (
    <Card className="mb-6 divide-y divide-line">
      {requests.map(({ id, by_name, title, due, note }) => (
        <div key={id} className="flex items-center gap-3 px-4 py-3 text-sm">
          <Inbox className="size-4 shrink-0 text-violet-ink" aria-hidden="true" />
          <div className="min-w-0 grow">
            <p>
              {by_name ? (
                <>
                  <b className="font-semibold">{by_name}</b> asked you for: {title}
                </>
              ) : (
                `Still missing: ${title}`
              )}
              {due && <span className="text-muted"> · by {shortDate(due)}</span>}
            </p>
            {note && <p className="text-compact text-muted">{note}</p>}
          </div>
          <Button variant="outline" size="sm" onClick={() => onUpload(id)}>
            Upload it
          </Button>
        </div>
      ))}
    </Card>
  )
}
