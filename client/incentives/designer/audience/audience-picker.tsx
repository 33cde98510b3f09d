/*
 * Edits whom a scheme is for, with chips for functions, teams and roles, a list of named people
 * and a summary of the outcome. The audience belongs to the parent: each press builds a new one
 * and sends it up through `onChange`. "Everyone" and the narrower choices exclude each other, and
 * that rule is kept by the two ways in which changes are made here.
 */
import { type DesignerOptions, emptyAudience, type SchemeAudience } from '../../../../model/incentives/scheme'
import { pluralS, upperFirst } from '../../../../model/words'
import { toggled } from '../../../core/toggled'
import { FilterChip } from '../../../ui/form/filter-chip'
import { MoreOptions } from '../../../ui/form/more-options'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { AudienceSummary } from './audience-summary'
import { NamedPeople } from './named-people'

/**
 * Also the base for the props of the list of named people, which narrows `onChange` to a part of
 * the audience.
 */
export interface AudienceProps {
  audience: SchemeAudience
  options: DesignerOptions
  nameOf(person: string): string
  onChange(audience: SchemeAudience): void
}

/**
 * Offered even where nobody in the company has such a function yet; the set in `chips` removes
 * those that `options.functions` repeats.
 */
const USUAL_FUNCTIONS = ['Sales', 'Engineering', 'Operations', 'Support']

/** Whom a scheme is for: any mix of what people do, where they stand and who they are, or everybody. */
export function AudiencePicker({ audience, options, nameOf, onChange }: AudienceProps) {
  const { everyone, worksLeads, teams, roles } = audience
  // Any narrower choice turns "Everyone" off but keeps the rest. The "Everyone" chip goes the
  // other way and starts from `emptyAudience`, so pressing it drops all teams, roles, functions
  // and people chosen before, and pressing it again leaves an empty audience, not the earlier one.
  const choose = (part: Partial<SchemeAudience>) => onChange({ ...audience, ...part, everyone: false })
  /** also those that were chosen once and are gone by now, so that they can be taken out */
  const chips = (list: 'fns' | 'teams' | 'roles', known: string[], label = (name: string) => name) =>
    [...new Set([...known, ...audience[list]])].map(name => (
      <FilterChip
        key={name}
        on={audience[list].includes(name)}
        onClick={() => choose({ [list]: toggled(audience[list], name) })}
      >
        {label(name)}
      </FilterChip>
    ))
  return (
    <div role="group" aria-label="Who it's for" className="grid gap-3">
      <p className="font-medium text-compact">
        Who it's for <span className="font-normal text-muted">(pick any mix)</span>
      </p>
      <div className="flex flex-wrap gap-2">
        <FilterChip on={worksLeads} onClick={() => choose({ worksLeads: !worksLeads })}>
          Anyone who works leads
        </FilterChip>
        <FilterChip on={everyone} onClick={() => onChange({ ...emptyAudience, everyone: !everyone })}>
          Everyone
        </FilterChip>
        {chips('fns', [...USUAL_FUNCTIONS, ...options.functions])}
      </div>
      <NamedPeople audience={audience} options={options} nameOf={nameOf} onChange={choose} />
      <MoreOptions label="Teams and roles" count={teams.length + roles.length}>
        <div className="grid gap-4">
          {options.teams.length + teams.length > 0 && (
            <LabelledField isSmall label="Teams">
              <div className="flex flex-wrap gap-2">{chips('teams', options.teams)}</div>
            </LabelledField>
          )}
          <LabelledField isSmall label="Roles in VexoKX">
            <div className="flex flex-wrap gap-2">
              {chips('roles', options.roles, role => upperFirst(pluralS(role)))}
            </div>
          </LabelledField>
        </div>
      </MoreOptions>
      <AudienceSummary audience={audience} people={options.people} nameOf={nameOf} />
    </div>
  )
}
