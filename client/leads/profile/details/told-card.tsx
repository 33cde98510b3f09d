/*
 * Shows a lead's answers as rows, or a hint to ask when there are none.
 */
import { MessageSquareQuote } from 'lucide-react'
import type { Lead } from '../../../../model/leads/lead'
import { ProfileCard } from '../profile-card'
import { DetailRows } from './detail-rows'

export function ToldCard({ lead }: { lead: Lead }) {
  // Empty answers go first, so a profile with nothing but blanks gets the hint.
  const answers = Object.entries(lead.profile).filter(([, answer]) => answer)
  return (
    <ProfileCard title="What they told us" icon={MessageSquareQuote} tour="lead-told">
      {answers.length ? (
        <DetailRows rows={answers} />
      ) : (
        <p className="text-muted text-sm">Nothing yet. Ask on the call and add it after.</p>
      )}
    </ProfileCard>
  )
}
