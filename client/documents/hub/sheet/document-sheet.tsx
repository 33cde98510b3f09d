/*
 * Loads one document by id and lays out its actions, preview or edit form, money panel and past
 * inside a side sheet. The outer component decides which document is mounted, the inner one holds
 * which version is looked at and whether it is being edited. Choosing another version changes that
 * state, which triggers a new load; saving or acting on the document reloads it and then tells the
 * parent. A failed load either steps back to the version on show or closes the sheet.
 */
import { Star } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../../model/dates'
import type { DocumentDetail, DocumentsBoot } from '../../../../model/documents/hub'
import { errorString } from '../../../core/error-texts'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { DocumentMoneyPanel } from '../../../money'
import { DocumentPreview } from '../../../ui/files/document-preview'
import { LoadingBlock } from '../../../ui/form/loading-block'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { useLingering } from '../../../ui/use-lingering'
import { DocumentActions } from './document-actions'
import { DocumentDetails } from './document-details'
import { DocumentForm } from './document-form'
import { DocumentPast } from './document-past'

interface DocumentSheetProps {
  /** none closes it */
  id: string
  boot: DocumentsBoot
  onClose(): void
  /** something opens that takes the place of the document */
  onLeave(): void
  onChanged(): void
}

/** One document: the file, all that is known of it, and what can be done with it. */
export function DocumentSheet({ id, ...rest }: DocumentSheetProps) {
  // The lingering id can outlast an emptied one, so the sheet still has content while it closes;
  // that is why open is passed separately. The key gives a different document fresh version and
  // editing state.
  const shown = useLingering(id || undefined)
  if (!shown) return null
  return <OpenDocument key={shown} id={shown} open={Boolean(id)} {...rest} />
}

function OpenDocument({
  id,
  open,
  boot,
  onClose,
  onLeave,
  onChanged,
}: DocumentSheetProps & { open: boolean }) {
  /** the version that is looked at */
  const [version, setVersion] = useState(id)
  const [isEditing, setEditing] = useState(false)
  // Reloads whenever version changes. The data may still belong to the version before, so compare
  // document.id with version before taking it for the one asked for.
  const {
    data: document,
    failure,
    reload,
  } = useLoaded(() => rpc('documents.get', version), [version], { lasting: true })

  const onFailure = useEffectEvent((failed: unknown) => {
    // Passes over three cases: no failure, a sheet that is already closed, and a failure while the
    // wanted version is already on show, such as a reload after a change.
    if (!failed || !open || document?.id === version) return
    toast.error(errorString(failed))
    // another version that doesn't come leaves the one that was open
    if (document) setVersion(document.id)
    else onClose()
  })
  // Only a new failure triggers this. The effect event reads the current open, version and
  // document without making them triggers, so switching versions doesn't repeat an old message.
  useEffect(() => onFailure(failure), [failure])

  const changed = () => {
    void reload()
    onChanged()
  }
  return (
    <PanelSheet
      wide
      open={open}
      onClose={onClose}
      title={
        <span className="flex items-center gap-2">
          {document?.title ?? 'Opening…'}
          {document?.star && (
            <Star role="img" aria-label="Starred" className="size-4 shrink-0 fill-current text-warn" />
          )}
        </span>
      }
      desc={document && subtitleOf(document)}
    >
      {!document && <LoadingBlock />}
      {document && (
        <div className="grid gap-6 pt-5">
          {document.withdrawn && <WithdrawnNote withdrawn={document.withdrawn} />}
          <DocumentActions
            document={document}
            boot={boot}
            isEditing={isEditing}
            onEdit={() => setEditing(!isEditing)}
            onVersion={setVersion}
            onChanged={changed}
            onClose={onClose}
            onLeave={onLeave}
          />
          {isEditing && document.canEdit ? (
            <DocumentForm
              key={document.id}
              document={document}
              boot={boot}
              onSaved={() => {
                // Leaves the form first, so the preview and details are back while the reload is
                // under way.
                setEditing(false)
                changed()
              }}
            />
          ) : (
            <>
              <DocumentPreview key={document.id} document={document} />
              <DocumentDetails document={document} />
            </>
          )}
          <DocumentMoneyPanel document={document} onChanged={changed} onLeave={onLeave} />
          <DocumentPast document={document} onVersion={setVersion} />
        </div>
      )}
    </PanelSheet>
  )
}

/**
 * Empty parts drop out before joining: type "Contract", no person and a module labelled "Payroll"
 * give "Contract · from Payroll". Documents of the hub itself name no source.
 */
const subtitleOf = ({ typeLabel, personName, module, moduleLabel }: DocumentDetail) =>
  [typeLabel, personName, module !== 'hub' && `from ${moduleLabel}`].filter(Boolean).join(' · ')

function WithdrawnNote({ withdrawn }: { withdrawn: NonNullable<DocumentDetail['withdrawn']> }) {
  const { at, by, why, ref } = withdrawn
  return (
    <div role="note" className="rounded-lg bg-surface px-4 py-3 text-sm">
      <p className="font-medium">
        Withdrawn on {shortDate(at)}
        {by && ` by ${by}`}
      </p>
      <p className="mt-1">{why}</p>
      <p className="mt-1 text-muted">
        {ref && `Its reference ${ref} is withdrawn and never given to another paper. `}
        Kept read-only for the record.
      </p>
    </div>
  )
}
