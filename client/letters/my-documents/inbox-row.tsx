/*
 * Draws one inbox document as a row: icon, title, facts about it, and whatever answer it still
 * wants from the reader. Opening and confirming both go through a single step helper, so one busy
 * value disables the title button and the confirm button together. After the server call the row
 * keeps nothing for itself; it asks the parent to reload through onChanged and is drawn again from
 * the new item. A withdrawal overrides the rest: it strikes the title, replaces the facts and
 * removes any request to sign or confirm.
 */
import { CircleCheck } from 'lucide-react'
import { toast } from 'sonner'
import { DOC_KIND_LABELS, type InboxItem, type LetterSignature } from '../../../model/letters/sending'
import { useApp } from '../../core/app-context'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Dot } from '../../ui/dot'
import { useStep } from '../../ui/form/use-saving'
import { MetaLine, Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { writtenDay } from '../day-of'
import { DocIcon } from '../doc-icon'
import { SignatureState } from '../signature-state'

interface InboxRowProps {
  item: InboxItem
  /**
   * Returns a promise because both steps await it, so a step ends only after the parent's reload
   * has settled.
   */
  onChanged(): Promise<unknown>
}

export function InboxRow({ item, onChanged }: InboxRowProps) {
  const { id, kind, title, seen, revoked } = item
  const { busy, step } = useStep()
  // A withdrawn document doesn't count as new even if it was never opened, so it gets no dot and
  // no "Unread" text.
  const isNew = !seen && !revoked
  const open = () =>
    step('open', async () => {
      openFileData(await rpc('docs.open', id, ''))
      // Only a first opening changes what the list shows, so later openings skip the reload. If
      // the open call fails, this line isn't reached and the item stays unread.
      if (!seen) await onChanged()
    })
  const confirm = () =>
    step('ack', async () => {
      await rpc('docs.ack', id)
      toast.success('Thanks. Your confirmation is saved.')
      await onChanged()
    })
  // The title button's after layer is stretched over the whole Row, which makes the full row
  // clickable. That needs relative on the Row, and the Sign and confirm buttons need their own
  // relative to sit above that layer and receive their clicks.
  return (
    <Row className="relative hover:bg-hover max-sm:flex-wrap" aria-busy={busy === 'open'}>
      <DocIcon kind={kind} isNew={isNew} isWithdrawn={Boolean(revoked)} />
      <div className={mergeClasses('min-w-0 flex-1 max-sm:basis-4/5', busy === 'open' && 'opacity-60')}>
        <button
          type="button"
          disabled={Boolean(busy)}
          onClick={open}
          className="no-hit flex max-w-full items-center gap-2 text-left font-medium text-sm after:absolute after:inset-0"
        >
          {isNew && (
            <span className="flex shrink-0 text-violet">
              <Dot />
              <span className="sr-only">Unread: </span>
            </span>
          )}
          <OutsideText className={mergeClasses('truncate', revoked && 'text-muted line-through')}>
            {title}
          </OutsideText>
        </button>
        <Facts item={item} isOpening={busy === 'open'} />
      </div>
      <Confirmation item={item} busy={Boolean(busy)} onConfirm={confirm} />
    </Row>
  )
}

function Facts({ item, isOpening }: { item: InboxItem; isOpening: boolean }) {
  const { kind, from, at, ref, note, revoked, revokeReason } = item
  // The date and reason of the withdrawal take the place of sender, reference and note.
  if (revoked)
    return <MetaLine items={[`Withdrawn ${writtenDay(revoked)}: ${revokeReason}`, isOpening && 'Opening…']} />
  return (
    <MetaLine
      items={[
        `${DOC_KIND_LABELS[kind]} from ${from}`,
        writtenDay(at),
        ref,
        note && <OutsideText key="note">{note}</OutsideText>,
        isOpening && 'Opening…',
      ]}
    />
  )
}

interface ConfirmationProps {
  item: InboxItem
  busy: boolean
  onConfirm(): void
}

function Confirmation({ item: { needsAck, acked, revoked, signature }, busy, onConfirm }: ConfirmationProps) {
  // A signature goes before a confirmation: an item with both a signature and needsAck shows only
  // the signature part. Once revoked is set, this line and the next together leave nothing to
  // show.
  if (signature && !revoked) return <Signature {...signature} />
  if (!needsAck || revoked) return null
  if (acked)
    return (
      <span className="flex shrink-0 items-center gap-1.5 text-compact text-good max-sm:ml-[30px]">
        <CircleCheck aria-hidden="true" className="size-4" />
        Confirmed
      </span>
    )
  return (
    <Button
      variant="outline"
      size="sm"
      disabled={busy}
      onClick={onConfirm}
      className="relative shrink-0 max-sm:ml-[30px]"
    >
      I've read this
    </Button>
  )
}

function Signature({ id, status }: LetterSignature) {
  const { go } = useApp()
  // Signing needs both a waiting status and an id to navigate with; otherwise the state is shown
  // as plain text.
  if (status !== 'waiting' || !id)
    return (
      <span className="shrink-0 text-compact text-muted max-sm:ml-[30px]">
        <SignatureState status={status} />
      </span>
    )
  return (
    <Button size="sm" onClick={() => go('sign', { id })} className="relative shrink-0 max-sm:ml-[30px]">
      Sign
    </Button>
  )
}
