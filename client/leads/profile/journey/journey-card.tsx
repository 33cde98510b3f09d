import { Route } from 'lucide-react'
import { isCancelled, isWonStage, type Lead } from '../../../../model/leads/lead'
import { ProfileCard } from '../profile-card'
import { CancelledNote, ClosedNote, CustomerNote } from './ended-notes'
import { JourneyTrack } from './journey-track'
import { NextStep } from './next-step'

/** How far a lead is on the company's way to a sale, and the one thing to do now. */
export const JourneyCard = ({ lead }: { lead: Lead }) => (
  <ProfileCard title="Journey" icon={Route} tour="lead-next">
    <JourneyTrack lead={lead} />
    <Standing lead={lead} />
  </ProfileCard>
)

function Standing({ lead }: { lead: Lead }) {
  if (isCancelled(lead)) return <CancelledNote lead={lead} />
  if (isWonStage(lead)) return <CustomerNote lead={lead} />
  return lead.closed ? <ClosedNote lead={lead} /> : <NextStep lead={lead} />
}
