/*
 * Lists suggestions as rows that open one on a press, and adds tick boxes where pack items may be
 * approved together. The pack items are picked out first and given to the approval hook, whose
 * state then drives both the bar above and the boxes in the rows. Pack rows and researched rows
 * word their second line differently.
 */
import { mayIn } from '../../../model/compliance/boot'
import {
  isLawChange,
  packOf,
  type ResearchState,
  type Suggestion,
} from '../../../model/compliance/suggestion'
import { longDayText } from '../../../model/dates'
import { Badge } from '../../ui/badge'
import { Checkbox } from '../../ui/checkbox'
import { useCompliance } from '../data/use-compliance'
import { PackApproveBar } from './pack-approve-bar'
import { usePackApproval } from './use-pack-approval'

interface SuggestionListProps {
  suggestions: Suggestion[]
  ai: ResearchState
  onOpen(id: string): void
}

/** Suggestions of one kind of state; what an industry pack brought can be approved together. */
export function SuggestionList({ suggestions, ai, onOpen }: SuggestionListProps) {
  const { boot } = useCompliance()
  // A box needs four things: still pending, from a pack, the reader may approve, and the reader
  // has the rules right. If nothing qualifies, the bar and the column for boxes both go.
  const ofPack = suggestions.filter(
    one => one.st === 'Pending' && packOf(one) && ai.canApprove && mayIn(boot, 'rules'),
  )
  // Called even for an empty pack, since hooks must run in the same order on each render.
  const approval = usePackApproval(ofPack, boot.today)
  // If one row has a box, the others get an empty space of the same width, so titles stay in line.
  // The box stands beside the row's button, not in it, so ticking doesn't open the suggestion.
  return (
    <>
      {ofPack.length > 0 && <PackApproveBar approval={approval} />}
      <ul
        data-tour="dis-list"
        className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card"
      >
        {suggestions.map(suggestion => (
          <li key={suggestion.id} className="flex items-center">
            {ofPack.length > 0 && (
              <span className="w-8 shrink-0 pl-4">
                {ofPack.includes(suggestion) && (
                  <Checkbox
                    aria-label={`Select ${suggestion.title}`}
                    disabled={approval.isAdding}
                    checked={approval.isTicked(suggestion.id)}
                    onCheckedChange={() => approval.tick(suggestion.id)}
                  />
                )}
              </span>
            )}
            <SuggestionRow suggestion={suggestion} onClick={() => onOpen(suggestion.id)} />
          </li>
        ))}
      </ul>
    </>
  )
}

function SuggestionRow({ suggestion, onClick }: { suggestion: Suggestion; onClick(): void }) {
  const { title, kind, category, impact, deadline, authority, repeats } = suggestion
  // Decides the second line: a pack item shows its authority, or its category if that's empty, and
  // how often it repeats; a researched one shows kind and impact.
  const pack = packOf(suggestion)
  // Stays empty without a deadline, and so adds nothing to either wording.
  const by = deadline && ` · by ${longDayText(deadline)}`
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit min-w-0 grow px-4 py-3 text-left transition-colors hover:bg-hover"
    >
      <span className="block font-medium text-sm">{title}</span>
      {pack ? (
        <span className="mt-1 block text-compact text-muted">
          {pack} · {authority || category} · {repeats}
          {by}
        </span>
      ) : (
        <span className="mt-1 flex flex-wrap items-center gap-2 text-compact text-muted">
          <Badge tone={isLawChange(suggestion) ? 'info' : 'violet'}>{kind}</Badge>
          {category} · impact {impact} of 5{by}
        </span>
      )}
    </button>
  )
}
