/*
 * Lists the late leads whose ids it is given, in the order given, and says how many more there are
 * when the list is cut short.
 */
import { useLeads } from '../data/leads-data'
import { LeadDrawer } from '../kit/lead-drawer'
import { LeadActionList } from './lead-action-list'
import type { SheetProps } from './sheet-props'

/**
 * Limits the rows only. With 53 leads the title says 53, 40 are listed and the line below says 13
 * more.
 */
const MOST = 40

/** All that is late, to be worked off from the top. */
export function LateLeadsSheet({ ids, open, onClose }: SheetProps & { ids: string[] }) {
  const { byId } = useLeads()
  // An id that finds no lead adds nothing, so the counts cover only leads that can be shown.
  const leads = ids.flatMap(id => byId(id) ?? [])
  return (
    <LeadDrawer
      wide
      open={open}
      onClose={onClose}
      title={`${leads.length} late, oldest first`}
      desc="Each one is past its next-step time. Call, or move the time with Call later."
      label="Late leads"
    >
      <LeadActionList flush mode="ctx" leads={leads.slice(0, MOST)} onOpen={onClose} />
      {leads.length > MOST && (
        <p className="text-compact text-muted">
          And {leads.length - MOST} more. Open Journey to see all of them.
        </p>
      )}
    </LeadDrawer>
  )
}
