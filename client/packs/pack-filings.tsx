import type { PackFiling } from '../../model/packs/pack'
import { Badge } from '../ui/badge'
import { InfoTip } from '../ui/info-tip'
import type { Tone } from '../ui/tones'

const CONFIDENCE_LABELS: Record<PackFiling['confidence'], [tone: Tone, label: string]> = {
  high: ['good', 'Checked'],
  medium: ['info', 'Likely'],
  low: ['warn', 'Check with adviser'],
}

export const PackFilings = ({ filings }: { filings: PackFiling[] }) => (
  <>
    <p className="flex items-center gap-1 text-muted">
      Suggestions you approve in Compliance › Discover
      <InfoTip label="How filings are added">
        You approve the ones that apply and pick who owns each; they then join your calendar with reminders. A
        starting point, not legal advice.
      </InfoTip>
    </p>
    <ul className="mt-3 space-y-2">
      {filings.map(filing => (
        <Filing key={filing.id} filing={filing} />
      ))}
    </ul>
  </>
)

function Filing({
  filing: { t, confidence, auth, rep, due_note, applies_if, isRule },
}: {
  filing: PackFiling
}) {
  const [tone, label] = CONFIDENCE_LABELS[confidence]
  return (
    <li className="rounded-lg border border-line bg-card p-3.5">
      <div className="flex items-start justify-between gap-3">
        <span className="font-medium">{t}</span>
        <Badge tone={tone}>{label}</Badge>
      </div>
      <p className="mt-1 text-compact text-muted">{[auth, rep, due_note].filter(Boolean).join(' · ')}</p>
      {applies_if && <p className="mt-1 text-compact">If: {applies_if}</p>}
      {isRule && (
        <p className="mt-1 text-compact text-muted">
          One of your filing rules: adding the pack switches it on there.
        </p>
      )}
    </li>
  )
}
