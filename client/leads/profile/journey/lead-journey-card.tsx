import { Route } from 'lucide-react'
import { isCancelled, isWonStage, type Lead } from '../../../../model/leads/lead'
import { ProfileCard } from '../profile-card'
import { CancelledNote, ClosedNote, CustomerStrip } from './ended-notes'
import { LeadJourneyTrack } from './lead-journey-track'
import { NextStep } from './next-step'

/** How far a lead is on the company's way to a sale, and the one thing to do now. */
export const LeadJourneyCard = ({ lead }: { lead: Lead }) => (
  <ProfileCard title="Journey" icon={Route} tour="lead-next">
    <LeadJourneyTrack lead={lead} />
    <Standing lead={lead} />
  </ProfileCard>
)

function Standing({ lead }: { lead: Lead }) {
  if (isCancelled(lead)) return <CancelledNote lead={lead} />
  if (isWonStage(lead)) return <CustomerStrip lead={lead} />
  return lead.closed ? <ClosedNote lead={lead} /> : <NextStep lead={lead} />
}
