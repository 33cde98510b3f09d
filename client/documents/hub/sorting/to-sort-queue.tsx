/*
 * Shows waiting uploads as cards, each corrected and filed on its own, and offers to file those
 * with a clear type in one call. `useCards` merges the `items` prop with the cards that somebody
 * works on, and the hidden set covers those being removed. Cards report back through touch, forget
 * and remove, while `onDone` tells the parent that something changed.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import type { DocumentItem, DocumentsBoot } from '../../../../model/documents/hub'
import { rpc } from '../../../core/rpc'
import { useVexo, useVexoReady } from '../../../core/vexo'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { undoToast, useHiddenSet } from '../../../ui/undo-toast'
import { VexoMark } from '../../../ui/vexo-mark'
import { ToSortCard } from './to-sort-card'

interface ToSortQueueProps {
  items: DocumentItem[]
  boot: DocumentsBoot
  onDone(): void
  onOpen(id: string): void
  /** stands where no card does */
  empty: ReactNode
}

/** Uploads that wait for somebody to say what they are. */
export function ToSortQueue({ items, boot, onDone, onOpen, empty }: ToSortQueueProps) {
  // Ids taken out of sight by a removal; `show` takes one back when the removal is undone.
  const { gone, hide, show } = useHiddenSet()
  const { cards, isTouched, touch, forget } = useCards(items)
  const { busy, step } = useStep()
  // what somebody corrects is filed as they say, on its own card
  const clear = items.filter(
    item => !gone.has(item.id) && !isTouched(item.id) && item.canEdit && hasClearType(item),
  )

  const fileClear = () =>
    step('accept', async () => {
      // Only ids are sent, no form values, which is why touched cards must stay out of `clear`.
      const { filed } = await rpc(
        'documents.accept',
        clear.map(({ id }) => id),
      )
      // The number is the service's own count, not how many were sent.
      toast.success(`${filed} filed.`)
      onDone()
    })
  const remove = ({ id, title }: DocumentItem) =>
    undoToast({
      done: `“${title}” removed.`,
      hide: () => hide(id),
      restore: () => show(id),
      run: () => rpc('documents.delete', id, ''),
      onDone() {
        // Without this, a touched card would stay on as moved once the list comes back without it.
        forget(id)
        onDone()
      },
    })

  return (
    <div className="grid gap-4">
      {boot.unread && <p className="text-muted text-sm">{boot.unread}</p>}
      {items.some(({ canEdit }) => canEdit) && <VexoSorts />}
      {clear.length > 0 && (
        <div className="flex flex-wrap items-center gap-3 rounded-lg bg-surface px-4 py-3 text-sm">
          <p className="min-w-60 grow">
            {clear.length === 1 ? 'One document has' : `${clear.length} documents have`} a clear type. Check
            them below, then file them in one go.
          </p>
          <Button variant="outline" disabled={Boolean(busy)} onClick={fileClear}>
            File {clear.length === 1 ? 'it' : 'them'} as suggested
          </Button>
        </div>
      )}
      {cards.map(({ document, moved }) => (
        // only out of sight, as Undo brings it back with what was typed
        <div key={document.id} hidden={gone.has(document.id)}>
          <ToSortCard
            document={document}
            moved={moved}
            boot={boot}
            onDone={onDone}
            onOpen={() => onOpen(document.id)}
            onTakeBack={() => remove(document)}
            onTouch={() => touch(document)}
            onLeave={() => forget(document.id)}
          />
        </div>
      ))}
      {cards.every(({ document }) => gone.has(document.id)) && empty}
    </div>
  )
}

function VexoSorts() {
  const vexo = useVexo()
  const isReady = useVexoReady()
  // The offer needs both a ready assistant and the mode in which it may act; otherwise nothing is
  // rendered.
  if (!isReady || vexo?.boot?.mode !== 'act') return null
  return (
    <div className="flex flex-wrap items-center gap-3 rounded-lg bg-violet-soft px-4 py-3 text-sm">
      <div className="flex min-w-60 flex-1 gap-3">
        <VexoMark size={18} state={vexo.running ? 'think' : 'idle'} />
        <p>Vexo can open each upload, read it and file it for you. You approve the filing in one go.</p>
      </div>
      <Button
        variant="outline"
        disabled={vexo.running}
        onClick={() => vexo.ask("Sort everything waiting in To sort and file what's clear.", { fresh: true })}
      >
        Sort with Vexo
      </Button>
    </div>
  )
}

/**
 * A confidence of exactly 0.5 is enough, and a missing one counts as 0. This is lower than the
 * card's own limits: at 0.6 an upload joins the batch while its badge says "Please check".
 */
const hasClearType = ({ suggest }: DocumentItem) =>
  (suggest?.confidence ?? 0) >= 0.5 && Boolean(suggest?.type) && suggest?.type !== 'other'

/** Cards keep their places while the list is read anew, and one that somebody works on doesn't vanish with it. */
function useCards(items: DocumentItem[]) {
  // Each document as it was when first touched, to stand in while the list doesn't have it.
  const [touched, setTouched] = useState<ReadonlyMap<string, DocumentItem>>(new Map())
  const [order, setOrder] = useState<string[]>([])
  const listed = new Map(items.map(item => [item.id, item]))
  // Drops ids that are neither listed nor touched. With the order bill, lease, a touched bill and
  // a list of lease alone, both stay where they were.
  const kept = order.filter(id => listed.has(id) || touched.has(id))
  // Newcomers go to the end, wherever the list has them, so no card moves while somebody types in
  // it.
  const next = [...kept, ...items.map(({ id }) => id).filter(id => !kept.includes(id))]
  // Set while rendering, so React renders again at once with the new order. The comparison ends
  // this: on the second pass both are equal.
  if (next.join() !== order.join()) setOrder(next)
  return {
    cards: next.flatMap(id => {
      // The listed version goes first, so a card that comes back shows the current document; the
      // copy serves only while it is away.
      const document = listed.get(id) ?? touched.get(id)
      return document ? { document, moved: !listed.has(id) } : []
    }),
    isTouched: (id: string) => touched.has(id),
    // Returns the same map for a card that is already in it, which keeps the first copy and spares
    // a render.
    touch: (document: DocumentItem) =>
      setTouched(was => (was.has(document.id) ? was : new Map([...was, [document.id, document]]))),
    // Only the copy goes: a document that is still listed keeps its card.
    forget: (id: string) => setTouched(was => new Map([...was].filter(([other]) => other !== id))),
  }
}
