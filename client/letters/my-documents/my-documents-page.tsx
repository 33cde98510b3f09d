/*
 * Builds the signed-in person's documents page from three separate loads: the paged inbox, their
 * letter requests with the letters they may ask for, and a count of documents waiting for
 * confirmation. Each part appears when its own load has answered, so a slow or failed request list
 * doesn't hold back the inbox. Changes flow back as reloads: a row refreshes the inbox and the
 * count, while a new or cancelled request refreshes only the requests.
 */
import './my-documents-tour'
import { MailPlus } from 'lucide-react'
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { canIssueDocuments } from '../can-issue'
import { AskLetterDialog } from './ask-letter-dialog'
import { InboxRow } from './inbox-row'
import { MyRequests } from './my-requests'
import { ToConfirm } from './to-confirm'

/** What the company sent to whoever is signed in. */
export function MyDocumentsPage() {
  const { user, go } = useApp()
  const boot = useAuth()?.boot
  const { items, next, more, error, reload } = usePages(asked => rpc('docs.inbox', asked), 'mine')
  const asked = useLoaded(() => rpc('docs.request.mine'))
  // One row is enough here because only the total is read, never the rows themselves.
  const toConfirm = useLoaded(() => rpc('waits.list', 'docs.confirm', { limit: 1 }))
  const [isAsking, setAsking] = useState(false)
  // Stays empty until the requests have loaded, and while it's empty the "Ask for a letter" button
  // is left out.
  const letters = asked.data?.can ?? []
  // The error, the skeleton and the empty text exclude one another. An error is drawn only while
  // there are no items, so rows that are present stay on screen if a load fails.
  return (
    <Page>
      <PageHeader
        title="My documents"
        desc="Letters, policies and files your company sent you."
        actions={
          boot &&
          canIssueDocuments(user, boot) && (
            <Button variant="outline" className="max-sm:hidden" onClick={() => go('docs.sent')}>
              Company documents
            </Button>
          )
        }
        {...(letters.length > 0 && {
          primary: {
            icon: MailPlus,
            label: 'Ask for a letter',
            // The dialog is always mounted and this flag only opens it; its onAsked reloads the
            // requests so that the new one appears in the list above the inbox.
            onClick: () => setAsking(true),
            tour: 'docs-ask',
          },
        })}
      />
      {asked.data && <MyRequests requests={asked.data.requests} onChanged={asked.reload} />}
      {!items && error && <ErrorState error={error} retry={reload} />}
      {!items && !error && <SectionSkeleton rows={5} label="Loading your documents" />}
      {items?.length === 0 && (
        <EmptyState
          title="Nothing here yet"
          body="When your company sends you a letter, a policy or a file, it shows here and you get an email."
        />
      )}
      {items && items.length > 0 && (
        <>
          <ToConfirm count={toConfirm.data?.total ?? 0} />
          <Card tour="docs-inbox">
            {items.map(item => (
              <InboxRow
                key={item.id}
                item={item}
                onChanged={() => Promise.all([reload(), toConfirm.reload()])}
              />
            ))}
          </Card>
          <MoreRows next={next} more={more} />
        </>
      )}
      <AskLetterDialog
        open={isAsking}
        letters={letters}
        onClose={() => setAsking(false)}
        onAsked={() => void asked.reload()}
      />
    </Page>
  )
}
