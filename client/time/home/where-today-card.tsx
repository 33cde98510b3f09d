/*
 * Tells managers in one line how many of their people checked in today and how many did so away
 * from base, and opens the location log when pressed. Settings decide at first whether it shows;
 * the loaded figures take over once they arrive.
 */
import { ChevronRight, MapPin } from 'lucide-react'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { HeldPlace } from '../../ui/held-place'
import { useTime } from '../use-time-boot'

/** Where a manager's people checked in today, in a line that leads to the log. */
export function WhereTodayCard() {
  const { today, settings } = useTime().boot
  const { go } = useApp()
  const { data, error } = useLoaded(() => rpc('time.locations.today'), [today])
  // Before the load, boot's own flag decides; afterwards the answer's flag wins, so the card can
  // still vanish if location was switched off since. A failure with no data hides it too, instead
  // of showing zeros as facts.
  if (!(data ?? settings).locationOn || (!data && error)) return null
  // Zeros stand in while loading, which also keeps both badges out.
  const { came, away, atBase, moved } = data ?? { came: 0, away: 0, atBase: 0, moved: 0 }
  return (
    <HeldPlace until={data}>
      <button
        type="button"
        data-tour="time-where"
        onClick={() => go('time.locations')}
        className="no-hit mb-10 flex w-full flex-wrap items-center gap-x-4 gap-y-2 rounded-lg border border-line bg-card px-4 py-3.5 text-left text-sm transition-colors hover:border-line-strong"
      >
        <MapPin aria-hidden="true" className="size-5 text-muted" />
        <span className="min-w-0 grow basis-56">
          <span className="block font-medium">Where your people checked in today</span>
          <span className="num block text-compact text-muted">
            {came
              ? `${came} checked in · ${atBase} at home or the office`
              : 'Nobody has checked in yet today.'}
          </span>
        </span>
        {away > 0 && <Badge tone="warn">{away} away</Badge>}
        {moved > 0 && <Badge>{moved} checked out elsewhere</Badge>}
        <span className="flex items-center gap-1 font-medium text-compact text-violet-ink">
          Open the log
          <ChevronRight aria-hidden="true" className="size-4" />
        </span>
      </button>
    </HeldPlace>
  )
}
