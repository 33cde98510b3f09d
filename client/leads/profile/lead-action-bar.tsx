/*
 * Keeps two actions in reach at the foot of a lead: "Call later" opens a sheet on the spot, while
 * "Log a call" leaves for another route. The sticky offset adds two CSS variables that count as
 * 0px when unset, leaving a 16px gap.
 */
import type { Lead } from '../../../model/leads/lead'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { useSheets } from '../sheets/use-sheets'

/** Under the thumb, however far down the history somebody reads. */
export function LeadActionBar({ lead: { id } }: { lead: Lead }) {
  const { go } = useApp()
  const { open } = useSheets()
  return (
    <div
      data-tour="lead-bar"
      className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-6 ml-auto flex gap-2 rounded-lg border border-line bg-card p-2 shadow-float sm:w-fit [&>button]:h-11 [&>button]:grow"
    >
      <Button variant="outline" onClick={() => open({ k: 'later', id })}>
        Call later
      </Button>
      <Button onClick={() => go('leads.log', { id })}>Log a call</Button>
    </div>
  )
}
