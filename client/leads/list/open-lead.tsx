import type { Lead } from '../../../model/leads/lead'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { useLongPress } from '../../ui/use-long-press'

interface OpenLeadProps {
  lead: Lead
  /** what a press does in place of opening it, while leads are ticked */
  onPick?: (() => void) | undefined
  onLongPress?: (() => void) | undefined
}

/** Lies over what shows a lead, so that all of it opens it. */
export function OpenLead({ lead: { id, name }, onPick, onLongPress }: OpenLeadProps) {
  const { go } = useApp()
  const longPress = useLongPress(() => onLongPress?.(), { enabled: onLongPress !== undefined })
  return (
    <button
      type="button"
      aria-label={`${onPick ? 'Tick' : 'Open'} ${name}`}
      {...peekLink('leads.lead', { id }, { touch: !onLongPress })}
      {...longPress}
      onClick={onPick ?? (() => go('leads.lead', { id }))}
      className="no-hit absolute inset-0 select-none"
    />
  )
}
