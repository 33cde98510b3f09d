/*
 * Draws the offered update as a button in one of two shapes: an icon with a dot and a tooltip, or
 * a full-width card with title, readiness, notes and the outcome of the last run. The words, the
 * busy state and the run itself come from `useUpdateCard`, and a click hands the current offer
 * back to `run`. `UpdateIcon` is shared with the strip, so both picture a run alike.
 */
import { Download, RefreshCw } from 'lucide-react'
import { DitherBand } from '../../ui/backdrop/dither-band'
import { mergeClasses } from '../../ui/merge-classes'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../ui/tooltip'
import type { UpdateOffer } from '../entry/update-offer'
import { useUpdateCard } from './use-update-card'

/** A newer version, at the foot of the sidebar. */
export function UpdateCard({ compact = false }: { compact?: boolean }) {
  const { offer, busy, said, ready, verb, run } = useUpdateCard()
  // The hook stands before this return, as React needs the same hooks on each render; after it,
  // `offer` is certain for the icon and the click handlers.
  if (!offer) return null
  const title = `${verb} VexoKX`
  // Icon and dot carry no text, so `aria-label` joins the title and the readiness: an `apk` offer
  // of 2.4.1 reads "Update VexoKX. Version 2.4.1 is ready".
  if (compact)
    return (
      <Tooltip>
        <TooltipTrigger asChild>
          <button
            type="button"
            aria-label={`${title}. ${ready}`}
            disabled={busy}
            onClick={() => run(offer)}
            className="no-hit relative grid size-10 place-items-center rounded-lg text-muted transition-colors hover:bg-hover hover:text-foreground"
          >
            <UpdateIcon kind={offer.kind} busy={busy} />
            <span className="absolute top-2 right-2 size-2 rounded-full bg-violet" />
          </button>
        </TooltipTrigger>
        <TooltipContent side="right">
          {title}
          <span className="block opacity-70">{ready}</span>
        </TooltipContent>
      </Tooltip>
    )
  // `aria-describedby` names the notes on the same condition that draws the span with that id;
  // change the two together.
  return (
    <button
      type="button"
      data-update-card=""
      disabled={busy}
      aria-describedby={offer.notes && 'upd-card-notes'}
      onClick={() => run(offer)}
      className="no-hit relative isolate flex w-full items-start gap-3 overflow-clip rounded-lg border border-line p-2.5 text-left transition-colors hover:bg-hover"
    >
      <DitherBand />
      <span className="grid size-8 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink">
        <UpdateIcon kind={offer.kind} busy={busy} />
      </span>
      <span className="min-w-0 leading-tight">
        <span className="block font-medium text-[13.5px]">{title}</span>
        <span className="num block text-muted text-xs">{ready}</span>
        {offer.notes && (
          <span id="upd-card-notes" className="mt-1 line-clamp-2 text-muted text-xs">
            {offer.notes}
          </span>
        )}
        {said && (
          <span role="status" className="mt-1 block text-xs">
            {said}
          </span>
        )}
      </span>
    </button>
  )
}

export function UpdateIcon({ kind, busy }: { kind: UpdateOffer['kind']; busy: boolean }) {
  // The refresh arrows of a `web` offer spin during a run. The download arrow stays still, so
  // there the disabled button marks it.
  const Icon = kind === 'web' ? RefreshCw : Download
  return (
    <Icon aria-hidden="true" className={mergeClasses('size-4', kind === 'web' && busy && 'animate-spin')} />
  )
}
