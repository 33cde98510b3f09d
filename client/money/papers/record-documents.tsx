/*
 * Shows the documents linked to one record of the books, says which paper is still missing, and
 * lets people with the right link or unlink. Linking works with a document picked from Documents
 * or a newly uploaded file, and both end in the same add function. The list is loaded again after
 * each successful change, so the rows come from the server and are not edited here. Unlinking goes
 * through a dialog that asks for a reason.
 */
import { FileText } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { RecordLink, RecordPapers } from '../../../model/money/papers'
import type { Paper } from '../../../model/money/proof'
import { useApp } from '../../core/app-context'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { Card, Row, Section } from '../../ui/layout'
import { PaperButtons } from './paper-buttons'

const FIRST = 3

interface RecordDocumentsProps {
  /**
   * Used both to load the list and as the target of each link and unlink. The entry page, for
   * example, builds it as acc_journal: followed by the id of the entry.
   */
  record: RecordLink
  title?: string
}

/** The papers of a record of the books, as they lie in Documents. */
export function RecordDocuments({ record, title = 'Documents' }: RecordDocumentsProps) {
  const { go } = useApp()
  // The record is part of both the dependencies and the seenAs key, so the lists of two records
  // are kept apart.
  const { data, reload } = useLoaded(() => rpc('acc.docs.list', record), [record], {
    seenAs: `money:docs:${record}`,
  })
  const { busy, step } = useStep()
  // Holds the id of the document being opened, which is why it is compared with each row's id; the
  // other busy is about linking.
  const { open, busy: opening } = useDocumentViewer()
  const [isWhole, setWhole] = useState(false)
  // The paper to unlink, and at the same time the sign that the dialog is open.
  const [removing, setRemoving] = useState<RecordPapers['items'][number]>()
  // Nothing is drawn while loading, nor when there would be no use for it: no documents, nothing
  // missing and no right to link. One of the three is enough, so somebody who can link sees the
  // empty list. It stands below the hooks, which must run on each render.
  if (!data || !(data.items.length || data.missing || data.can_link)) return null
  const { items, missing, can_link, in_documents } = data
  // Of 8 documents the first 3 are shown, and the last row offers 5 more.
  const shown = isWhole ? items : items.slice(0, FIRST)
  // Takes either a picked document, as { doc_id }, or what saveWithFile passes on for an uploaded
  // file. Both callers wrap it in the step named link, so the two buttons are disabled while it
  // runs.
  const add = async (paper: Paper) => {
    // Linking a document twice is not treated as an error: already only changes the message.
    const { already } = await rpc('acc.docs.link', record, paper)
    toast.success(already ? 'Already linked.' : 'Linked. The document stays in Documents.')
    void reload()
  }
  return (
    <Section
      title={title}
      tour="money-docs"
      aside={
        items.length > 0 && (
          <LinkButton quiet onClick={() => go('documents.hub', { module: 'accounting', link: in_documents })}>
            Open in Documents
          </LinkButton>
        )
      }
    >
      <Card>
        {shown.map(paper => (
          <Row key={paper.id}>
            <FileText className="size-4 shrink-0 text-muted" aria-hidden="true" />
            <button
              type="button"
              aria-busy={opening === paper.id}
              className="min-w-0 grow truncate text-left text-sm hover:underline aria-busy:animate-pulse"
              onClick={() => open(paper.id)}
            >
              {paper.title}
            </button>
            <span className="shrink-0 text-compact text-muted max-sm:hidden">{paper.by}</span>
            {can_link && (
              <Button size="sm" variant="ghost" onClick={() => setRemoving(paper)}>
                Unlink
              </Button>
            )}
          </Row>
        ))}
        {shown.length < items.length && (
          <Row onClick={() => setWhole(true)} className="text-muted text-sm">
            Show {items.length - shown.length} more
          </Row>
        )}
        {missing && (
          <p className="border-line border-t px-4 py-3 text-sm text-warn first:border-t-0">
            {missingText(missing)}
          </p>
        )}
        {!items.length && !missing && (
          <p className="px-4 py-3 text-muted text-sm">No documents linked yet.</p>
        )}
      </Card>
      {can_link && (
        <div className="mt-3">
          <PaperButtons
            pick="Link a document"
            disabled={Boolean(busy)}
            onPick={doc_id => step('link', () => add({ doc_id }))}
            onFile={file => step('link', () => saveWithFile(file, add))}
          />
        </div>
      )}
      <DialogFor value={removing}>
        {(paper, open) => (
          <FormModal
            open={open}
            onClose={() => setRemoving(undefined)}
            title="Unlink this document?"
            desc={`${paper.title} stops being this record's proof. The document stays in Documents, and the unlinking is recorded with your reason.`}
          >
            <ReasonForm
              placeholder="For example: it's the bill for another month"
              label="Unlink"
              maxLength={300}
              run={why => rpc('acc.docs.unlink', record, paper.id, why)}
              onDone={() => {
                toast.success("Unlinked. It's recorded.")
                // Needed because the unlinked paper stays in the loaded list until it is fetched
                // again; missing and can_link come with the same answer.
                void reload()
              }}
              onClose={() => setRemoving(undefined)}
            />
          </FormModal>
        )}
      </DialogFor>
    </Section>
  )
}

/**
 * With two people asked this reads "Missing: Receipt (asked A, B)"; with nobody asked the brackets
 * are left out.
 */
const missingText = ({ title, asked }: NonNullable<RecordPapers['missing']>) =>
  `Missing: ${title}${asked.length ? ` (asked ${asked.map(({ person_name }) => person_name).join(', ')})` : ''}`
