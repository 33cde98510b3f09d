/*
 * Renders the current update offer as a button that starts the update, either as a full card or,
 * when compact, as an icon with a tooltip. The offer, its wording and the run action come from
 * useUpdateCard, which UpdateStrip uses too, so this component keeps no state. Both layouts are
 * disabled while busy.
 */
import { DitherBand } from '../../ui/backdrop/dither-band'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../ui/tooltip'
import { UpdateIcon } from './update-icon'
import { useUpdateCard } from './use-update-card'

/** Offers a newer version at the foot of the navigation. */
export function UpdateCard({ compact = false }: { compact?: boolean }) {
  const { offer, busy, said, ready, verb, run } = useUpdateCard()
  // No offer means no card; below this line offer is defined for both layouts.
  if (!offer) return null
  const icon = <UpdateIcon kind={offer.kind} busy={busy} />
  const title = `${verb} VexoKX`

  // With only an icon to see, the label carries the title and the ready text, and whatever the
  // update has to say takes the place of the ready text in the tooltip.
  if (compact)
    return (
      <Tooltip>
        <TooltipTrigger asChild>
          <button
            type="button"
            aria-label={`${title}. ${ready}`}
            disabled={busy}
            onClick={() => run(offer)}
            className="no-hit relative grid size-10 place-items-center rounded-lg text-violet-ink transition-colors hover:bg-hover"
          >
            {icon}
            <span className="absolute top-2 right-2 size-1.5 rounded-full bg-violet" />
          </button>
        </TooltipTrigger>
        <TooltipContent side="right">
          <span className="block font-medium">{title}</span>
          <span role="status">{said || ready}</span>
        </TooltipContent>
      </Tooltip>
    )
  // The description points to the notes' id only when there are notes, the same condition under
  // which that element is rendered. Here said appears below the ready text instead of replacing
  // it.
  return (
    <button
      type="button"
      data-update-card=""
      aria-describedby={offer.notes && 'upd-card-notes'}
      disabled={busy}
      onClick={() => run(offer)}
      className="no-hit group/dz relative isolate flex w-full items-start gap-3 overflow-clip rounded-lg border border-line p-2.5 text-left transition-colors hover:bg-hover"
    >
      <DitherBand width="26%" />
      <span className="grid size-8 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink">
        {icon}
      </span>
      <span className="min-w-0 pr-5 leading-tight">
        <span className="block font-medium text-compact">{title}</span>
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
