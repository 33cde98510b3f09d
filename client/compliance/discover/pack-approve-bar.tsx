/*
 * Offers one box to tick a whole industry pack and one button to approve what is ticked; the ticks
 * and the sending live in the approval that is passed in.
 */
import { useId } from 'react'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { InfoTip } from '../../ui/info-tip'
import type { PackApproval } from './use-pack-approval'

/** Approves the ticked suggestions of an industry pack together. */
export function PackApproveBar({ approval }: { approval: PackApproval }) {
  // Ties the label to the box, so pressing the text ticks it too.
  const all = useId()
  // With a count of 3, three ticked shows a full tick, one or two a partial one, none an empty
  // box. The caller shows the bar just for a count above zero.
  const { count, ticked, isAdding, tickAll, approve } = approval
  return (
    <div data-tour="dis-bulk" className="mb-3 flex items-center gap-2 pl-4 text-sm">
      <label htmlFor={all} className="flex items-center gap-3">
        <Checkbox
          id={all}
          disabled={isAdding}
          checked={ticked.length === count || (ticked.length > 0 && 'indeterminate')}
          onCheckedChange={tickAll}
        />
        {count} from your industry pack
      </label>
      <InfoTip label="About approving pack items">
        Tick the ones that apply to you. One-off items get a date 30 days out; change it any time.
      </InfoTip>
      <Button size="sm" className="ml-auto" disabled={!ticked.length || isAdding} onClick={approve}>
        {isAdding ? 'Adding…' : ticked.length ? `Approve ${ticked.length}` : 'Approve'}
      </Button>
    </div>
  )
}
