/*
 * Renders a card for each thing the assistant did, with a mark for how it went, the values it
 * changed, an error if there is one and a button that leads to it. The mark depends on the act's
 * own `ok` and on whether the whole run is over, so an act without a result stops looking busy
 * once the run ends.
 */
import { Check, CircleAlert, CircleHelp, Eye } from 'lucide-react'
import type { PageTarget, VexoAct } from '../../../model/assistant/conversation'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'

/**
 * Keeps a card short: of eight changes, the first six are listed.
 */
const MOST_CHANGES = 6

interface ActionCardsProps {
  acts: VexoAct[]
  /** nothing of their run goes on */
  isOver: boolean
  /**
   * Gets the whole act as the target to show, also for an act that failed or is still running.
   */
  onShow(act: PageTarget): void
}

/** What the assistant changed, and the way to it. */
export const ActionCards = ({ acts, isOver, onShow }: ActionCardsProps) =>
  acts.map(act => (
    <div
      key={act.id}
      className={mergeClasses(
        'rounded-lg border px-3 py-2.5 text-compact',
        act.ok === false ? 'border-bad/30 bg-bad-soft' : 'border-line bg-card',
      )}
    >
      <div className="flex items-center gap-2.5">
        <ActMark ok={act.ok} isOver={isOver} />
        <span title={act.label} className="min-w-0 grow truncate font-medium">
          {act.label}
        </span>
        <Button
          size="sm"
          variant="ghost"
          onClick={() => onShow(act)}
          className="-my-1 -mr-1.5 h-7 gap-1.5 px-2"
        >
          <Eye aria-hidden="true" />
          Show me
        </Button>
      </div>
      {act.changes.length > 0 && (
        <ul className="mt-2 flex flex-wrap gap-1.5">
          {act.changes.slice(0, MOST_CHANGES).map(({ k, v }, place) => (
            <li key={place} className="wrap-anywhere rounded-sm bg-surface px-1.5 py-0.5 text-xs">
              <span className="text-faint">{k}:</span> {v}
            </li>
          ))}
        </ul>
      )}
      {act.error && <p className="wrap-anywhere mt-1.5 text-bad text-xs">{act.error}</p>}
    </div>
  ))

/**
 * `ok` has three states: true, false and not known yet. `isOver` matters only for the last, so an
 * act with a result keeps its mark when the run ends.
 */
function ActMark({ ok, isOver }: Pick<VexoAct, 'ok'> & { isOver: boolean }) {
  if (ok)
    return (
      <span
        role="img"
        aria-label="Done"
        className="grid size-[18px] shrink-0 place-items-center rounded-full bg-violet text-on-violet"
      >
        <Check className="size-2.5" strokeWidth={3.5} />
      </span>
    )
  // Compared with false on purpose: `!ok` would also catch an act that has no result yet and show
  // it as failed.
  if (ok === false)
    return <CircleAlert role="img" aria-label="Didn't work" className="size-[18px] shrink-0 text-bad" />
  // The run ended without a result for this act, so it is marked as unknown, neither done nor
  // failed.
  if (isOver)
    return (
      <CircleHelp
        role="img"
        aria-label="Stopped before it was known to have worked"
        className="size-[18px] shrink-0 text-faint"
      />
    )
  // No result yet and the run still goes on, so this is the one case with a spinner.
  return (
    <span role="img" aria-label="Working" className="grid size-[18px] shrink-0 place-items-center">
      <Spinner className="size-3.5 text-violet-ink" />
    </span>
  )
}
