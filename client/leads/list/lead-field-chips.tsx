/*
 * Draws a small badge for each listed custom field that a lead has filled in, in the order of the
 * definitions, and nothing at all if there is none.
 */
import { formatFieldValue, isEmptyValue } from '../../../model/fields/field-value'
import type { Lead } from '../../../model/leads/lead'
import { useListedLeadFields } from '../../fields'
import { Badge } from '../../ui/badge'

/** What the company's own fields say about a lead, as far as lists show them. */
export function LeadFieldChips({ lead }: { lead: Lead }) {
  const { defs, values } = useListedLeadFields()
  // Fields on the lead itself win, even an empty set of them; the shared values are looked up only
  // where it has none.
  const own = lead.fields ?? values[lead.id]
  if (!own) return null
  const chips = defs.filter(def => !isEmptyValue(own[def.id]))
  if (!chips.length) return null
  return (
    <span className="mt-1 flex flex-wrap gap-1">
      {chips.map(def => {
        // The badge may cut this off, so the tooltip repeats it in full with the label.
        const text = formatFieldValue(def, own[def.id])
        return (
          <Badge key={def.id} className="h-5 max-w-[50%] px-1.5">
            <span title={`${def.label}: ${text}`} className="truncate">
              {text}
            </span>
          </Badge>
        )
      })}
    </span>
  )
}
