/*
 * Draws one step of a plan: its number and channel, its wait, a remove button and the fields of
 * its channel. The row owns no data; edits go up as partial steps and the editor merges them into
 * the step with the same id. The condition about an unreached call is offered only where a call
 * stands earlier in the plan.
 */
import { Trash2 } from 'lucide-react'
import { useId } from 'react'
import type { OutreachChannel } from '../../../model/outreach/channel'
import type { OutreachStep } from '../../../model/outreach/plan'
import { Checkbox } from '../../ui/checkbox'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { CHANNEL_ICONS, CHANNEL_LABELS } from '../vias'
import { CallStep, EmailStep, WhatsAppStep } from './step-content'
import { WaitEntry } from './wait-entry'

export interface StepProps {
  step: OutreachStep
  /** from 1 */
  place: number
  /**
   * The editor passes only enabled accounts, of either kind; the content of a step picks out its
   * own.
   */
  channels: OutreachChannel[]
  /**
   * Takes just the fields that change, so the wait, the condition and the content can be edited
   * without knowing of each other.
   */
  onChange(fields: Partial<OutreachStep>): void
}

interface StepRowProps extends StepProps {
  /** a call stands above it, which may not get through */
  followsCall: boolean
  /**
   * Separate from onChange, as taking a step out changes the list and not the step.
   */
  onRemove(): void
}

/**
 * Has to cover each channel a step can have, because the row looks its content up here without a
 * fallback.
 */
const CONTENT = { call: CallStep, whatsapp: WhatsAppStep, email: EmailStep }

/**
 * What is left in rest is exactly StepProps, and it is passed on whole to the content.
 */
export function StepRow({ followsCall, onRemove, ...rest }: StepRowProps) {
  const { step, place, onChange } = rest
  const { channel, waitMin, onlyIf } = step
  const row = useFocusHeir<HTMLLIElement>()
  // Ties the label to its checkbox. Several rows are on screen at once, so a fixed id would clash.
  const only = useId()
  const Icon = CHANNEL_ICONS[channel]
  // Steps of different channels get different components, and the capital lets JSX treat the
  // variable as one.
  const Content = CONTENT[channel]
  return (
    <li ref={row} className="grid grid-cols-1 gap-3 rounded-lg border border-line p-3 sm:p-4">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <p className="flex items-center gap-2 font-medium text-sm">
          <span className="num grid size-6 place-items-center rounded-full bg-surface text-compact text-muted">
            {place}
          </span>
          <Icon aria-hidden="true" className="size-4 text-muted" />
          {CHANNEL_LABELS[channel]}
        </p>
        <div className="flex items-center gap-2 text-compact text-muted max-sm:order-last sm:ml-auto">
          {place === 1 ? 'Wait' : 'Then wait'}
          <WaitEntry
            label={`Step ${place} wait`}
            minutes={waitMin}
            onChange={waitMin => onChange({ waitMin })}
          />
        </div>
        <button
          type="button"
          aria-label={`Remove step ${place}`}
          className={`${ICON_BUTTON} max-sm:ml-auto`}
          onClick={onRemove}
        >
          <Trash2 />
        </button>
      </div>
      {followsCall && (
        <div className="flex items-center gap-2.5 text-compact">
          <Checkbox
            id={only}
            checked={onlyIf === 'not_reached'}
            onCheckedChange={isOn => onChange({ onlyIf: isOn ? 'not_reached' : 'always' })}
          />
          <label htmlFor={only}>Only if not reached (an earlier call didn’t get through)</label>
        </div>
      )}
      <Content {...rest} />
    </li>
  )
}
