/*
 * Gives a single money entry a page of its own, with its linked documents behind the entry sheet;
 * without an id it redirects to the documents of the books.
 */
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EntrySheet } from '../entry/entry-sheet'
import { MoneyDocumentsRedirect } from './money-documents-redirect'
import { RecordDocuments } from './record-documents'

/** An entry that somebody came for from elsewhere, such as a document or the search. */
export function EntryFromDocumentPage({ params: { id } }: PageProps) {
  const { back } = useApp()
  const [isOpen, setOpen] = useState(true)
  if (!id) return <MoneyDocumentsRedirect />
  return (
    <Page width="read">
      <PageHeader title="Entry" />
      <RecordDocuments record={`acc_journal:${id}`} />
      <EntrySheet
        id={isOpen ? id : undefined}
        onClose={() => {
          // Taking the id away shuts the sheet before the page goes back, with money.home handed
          // over as the target.
          setOpen(false)
          back('money.home')
        }}
      />
    </Page>
  )
}
