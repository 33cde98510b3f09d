import type { Lead } from '../../../model/leads/lead'
import { Button } from '../../ui/button'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { stepFor } from '../words/lead-journey'
import { NextStepButton } from './next-step-button'

/** Among many leads a call is one press away; any other step is taken on the lead's own page. */
export function StepPill({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  const nav = useLeadsNav()
  const { k, pill } = stepFor(journey, lead)
  return (
    <span data-tour="lead-step-pill" className="relative shrink-0">
      {k === 'dial' ? (
        <NextStepButton small lead={lead} />
      ) : (
        <Button variant="outline" size="sm" className="rounded-full" onClick={() => nav.profile(lead.id)}>
          {pill}
        </Button>
      )}
    </span>
  )
}
