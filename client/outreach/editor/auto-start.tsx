/*
 * Draws the switch that lets a plan start by itself and, below it, chips that narrow it to some
 * lead sources or some jobs. The audience decides which of the two lists is offered and edited.
 * Nothing is stored here: each press hands a whole new auto object to onChange.
 */
import type { OutreachBoot } from '../../../model/outreach/methods'
import type { OutreachPlan } from '../../../model/outreach/plan'
import { toggled } from '../../core/toggled'
import { FilterChip } from '../../ui/form/filter-chip'
import { ToggleRow } from '../../ui/inputs/toggle-row'

interface AutoStartProps {
  audience: OutreachPlan['audience']
  auto: OutreachPlan['auto']
  boot: OutreachBoot
  onChange(auto: OutreachPlan['auto']): void
}

/** Whether a plan begins by itself, and for which new people. */
export function AutoStart({ audience, auto, boot, onChange }: AutoStartProps) {
  const isForLeads = audience === 'leads'
  // Names the list in auto that the chips read and write. The other list is copied along
  // unchanged, so picks made for one audience are still there after switching to the other and
  // back.
  const field = isForLeads ? 'sources' : 'jobs'
  // Sources are plain names, so the name doubles as id and title, giving both audiences the same
  // shape.
  const choices = isForLeads ? boot.sources.map(name => ({ id: name, title: name })) : boot.jobs
  return (
    <ToggleRow
      label="Start by itself"
      hint={`For every new ${isForLeads ? 'lead' : 'application'}. Off: you add people by hand.`}
      on={auto.on}
      onChange={on => onChange({ ...auto, on })}
    >
      {choices.length > 0 && (
        <>
          <p className="mb-2 text-compact text-muted">Only for these (none picked = all):</p>
          <div className="flex flex-wrap gap-2">
            {choices.map(({ id, title }) => (
              <FilterChip
                key={id}
                on={auto[field].includes(id)}
                onClick={() => onChange({ ...auto, [field]: toggled(auto[field], id) })}
              >
                {title}
              </FilterChip>
            ))}
          </div>
        </>
      )}
    </ToggleRow>
  )
}
