/*
 * Shows one proposed post of a campaign plan for editing: whether it is kept, its day, time and
 * text, and its X version. It holds no state: each value is read from `post`, and each input hands
 * the parent a part with just the field it changed.
 */
import { SOCIAL_NETWORKS } from '../../../../model/social/networks'
import { postLength } from '../../../../model/social/post-rules'
import { Checkbox } from '../../../ui/checkbox'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { DateInput } from '../../../ui/inputs/date-input'
import { TimeInput } from '../../../ui/inputs/time-input'
import { mergeClasses } from '../../../ui/merge-classes'
import type { CampaignPlanRow } from './campaign-plan'

interface PlannedPostBoxProps {
  post: CampaignPlanRow
  /**
   * Goes together with a non-empty `x`: the second text box needs both, so a plan without X hides
   * a text for it that the row may still carry.
   */
  isOnX: boolean
  /**
   * The parent spreads the part over the row, which leaves the other fields as they are.
   */
  onChange(part: Partial<CampaignPlanRow>): void
}

export function PlannedPostBox({ post, isOnX, onChange }: PlannedPostBoxProps) {
  // An unticked row is merely faded; its inputs still work, and ticking it again brings it back
  // with its edits.
  const { date, time, text, x, idea, keep } = post
  return (
    <div
      className={mergeClasses('grid min-w-0 gap-3 rounded-md border border-line p-3', !keep && 'opacity-60')}
    >
      <div className="flex flex-wrap items-center gap-3">
        <Checkbox
          checked={keep}
          aria-label="Keep this post"
          onCheckedChange={checked => onChange({ keep: checked === true })}
        />
        <DateInput
          value={date}
          aria-label="Day"
          className="min-w-0 flex-1 basis-32 sm:max-w-40"
          onChange={date => onChange({ date })}
        />
        <TimeInput
          value={time}
          aria-label="Time"
          className="w-20 sm:w-24"
          onChange={time => onChange({ time })}
        />
        {idea && <p className="min-w-0 flex-1 basis-60 text-compact text-muted">Picture idea: {idea}</p>}
      </div>
      <FormTextArea rows={4} value={text} aria-label="Post text" onChange={text => onChange({ text })} />
      {/* what is mended above has to be mended here as well */}
      {x && isOnX && (
        <Field label={`On X, ${postLength('x', x)} of ${SOCIAL_NETWORKS.x.max} characters`}>
          <FormTextArea rows={2} value={x} onChange={x => onChange({ x })} />
        </Field>
      )}
    </div>
  )
}
