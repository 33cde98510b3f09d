/*
 * Shows one upload as a form that starts from what was read, and files it as the form stands.
 * Until somebody changes a field, the form follows the `document` prop; the first change copies it
 * into `typed`, tells the parent to keep the card and, for those who can edit, takes a hold. Both
 * ways of finishing, filing and use in money, drop the hold first, then let the parent forget the
 * card and report that something was done.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentItem, DocumentsBoot } from '../../../../model/documents/hub'
import { rpc } from '../../../core/rpc'
import { UseInMoney } from '../../../money'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { useStep } from '../../../ui/form/use-saving'
import { DateInput } from '../../../ui/inputs/date-input'
import { Card } from '../../../ui/layout'
import { DocumentKindSelect } from '../document-kind-select'
import { AccessSelect, OwnerField } from '../sheet/document-form'
import { MovedNote } from './moved-note'
import { useHold } from './use-hold'

interface ToSortCardProps {
  document: DocumentItem
  /** it left the list while somebody worked on it */
  moved: boolean
  boot: DocumentsBoot
  onDone(): void
  onOpen(): void
  /**
   * The parent removes the upload and can undo it, so the card does nothing to its own state here.
   */
  onTakeBack(): void
  /**
   * Asks the parent to keep a copy, without which the card would go as soon as the list no longer
   * has the document.
   */
  onTouch(): void
  /**
   * Ends what `onTouch` began: the card then stays only as long as the list has it.
   */
  onLeave(): void
}

export function ToSortCard(props: ToSortCardProps) {
  const { document, moved, boot, onDone, onOpen, onTakeBack, onTouch, onLeave } = props
  const { id, suggest = {}, canEdit, canDelete, file } = document
  // Undefined until the first change, which is how `set` knows that it is the first.
  const [typed, setTyped] = useState<ReturnType<typeof formOf>>()
  const [goesOn, setGoesOn] = useState(false)
  const hold = useHold(id)
  const { busy, step } = useStep()
  // once somebody changed something, nothing else on the card changes under their eyes
  const form = typed ?? formOf(document)
  // Follows the type in the form, so the expiry field and the years kept change as soon as another
  // type is picked. A type that isn't among the kinds shows neither.
  const kind = boot.kinds.find(({ key }) => key === form.type)

  const set = (changes: Partial<typeof form>) => {
    if (!typed) {
      onTouch()
      // Somebody who can't edit keeps the card and what they typed, but takes no hold.
      if (canEdit) hold.take()
    }
    setTyped({ ...form, ...changes })
  }
  const fileIt = () =>
    step('file', async () => {
      // No field on the card edits these two; they go along as they were read.
      const { fields, summary } = suggest
      // The date can outlive its field: after a switch from a kind that expires to one that
      // doesn't, the form still has it, so it is blanked here. If saving throws, nothing below
      // runs, and the hold and the typed values stay.
      await rpc('documents.save', {
        id,
        ...form,
        expires: kind?.expires ? form.expires : '',
        fields,
        summary,
      })
      // Has to come before `onLeave`: that may unmount the card, and a hold still marked as held
      // is released on unmount.
      hold.forget()
      toast.success('Filed.')
      onLeave()
      onDone()
    })

  return (
    <Card className="grid gap-4 p-4">
      {moved && !goesOn && (
        <MovedNote
          id={id}
          canEdit={canEdit}
          onReclaimed={() => {
            // Marks the hold as ours without asking for it again, so that it is renewed and
            // released like one taken here.
            hold.keep()
            onDone()
          }}
          onKeepSorting={() => setGoesOn(true)}
          onLeave={onLeave}
        />
      )}
      <div className="flex items-center gap-3">
        <button
          type="button"
          onClick={onOpen}
          className="min-w-0 grow truncate text-left font-medium text-sm underline-offset-4 hover:underline"
        >
          {file?.name ?? document.title}
        </button>
        <ConfidenceBadge confidence={suggest.confidence ?? 0} />
      </div>
      {suggest.summary && <p className="text-muted text-sm">{suggest.summary}</p>}
      {suggest.note && suggest.language !== 'en' && suggest.by === 'ai' && (
        <p className="text-sm text-warn">{suggest.note}</p>
      )}
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Title">
          <FormInput value={form.title} onChange={title => set({ title })} maxLength={200} />
        </Field>
        <Field label="Type">
          <DocumentKindSelect
            boot={boot}
            value={form.type}
            onChange={type => {
              // Another type brings its own access along, replacing one picked before; where the
              // kind gives none, the present one stays.
              const access = boot.kinds.find(({ key }) => key === type)?.access
              set({ type, ...(access && { access }) })
            }}
          />
        </Field>
        <Field label="Belongs to">
          <OwnerField boot={boot} value={form.personId} onChange={personId => set({ personId })} />
        </Field>
        <Field label="Document date">
          <DateInput value={form.issued} onChange={issued => set({ issued })} />
        </Field>
        {kind?.expires && (
          <Field label="Expires">
            <DateInput value={form.expires} onChange={expires => set({ expires })} />
          </Field>
        )}
        <Field label="Who can see it">
          <AccessSelect boot={boot} value={form.access} onChange={access => set({ access })} />
        </Field>
      </div>
      {canEdit && (
        <div className="flex flex-wrap items-center gap-2">
          <Button variant="outline" disabled={Boolean(busy) || !form.title.trim()} onClick={fileIt}>
            File it
          </Button>
          {canDelete && (
            <Button variant="ghost" disabled={Boolean(busy)} onClick={onTakeBack}>
              Remove upload
            </Button>
          )}
          {file && !form.personId && (
            <UseInMoney
              id={id}
              onStart={() => {
                // Nothing is typed at this point, so `set` hasn't done this yet. A later change
                // does both again, which the parent ignores for a card it already keeps.
                onTouch()
                hold.take()
              }}
              onDone={() => {
                hold.forget()
                onLeave()
                onDone()
              }}
            />
          )}
          {kind && (
            <span className="ml-auto text-compact text-muted">
              {kind.keep ? `Kept ${kind.keep} years` : 'Kept for good'}
            </span>
          )}
        </div>
      )}
    </Card>
  )
}

/** What was read fills the form; who can see it is nobody's guess. */
function formOf({ suggest, access, ...document }: DocumentItem) {
  const { title, type, personId, issued, expires } = document
  // With no suggestion at all, the document's own values fill the form.
  if (!suggest) return { title, type, personId, issued, expires, access }
  // Title and type fall back to the document's own, but owner and dates don't: what the suggestion
  // leaves out is shown empty.
  return {
    title: suggest.title ?? title,
    type: suggest.type ?? type,
    personId: suggest.personId ?? '',
    issued: suggest.issued ?? '',
    expires: suggest.expires ?? '',
    access,
  }
}

/**
 * The limits belong to the better badge: 0.85 looks right, 0.84 is probably right and 0.69 asks
 * for a check, as does a missing confidence, which comes in as 0.
 */
function ConfidenceBadge({ confidence }: { confidence: number }) {
  if (confidence >= 0.85) return <Badge tone="good">Looks right</Badge>
  if (confidence >= 0.7) return <Badge tone="info">Probably right</Badge>
  return <Badge tone="warn">Please check</Badge>
}
