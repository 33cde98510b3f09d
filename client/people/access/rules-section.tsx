/*
 * Shows the rules set for one person and lets them be edited on top of those of their role. The
 * role's rules are worked out first, then both sets are summed up in words, and the first summary
 * with any text is shown on the button. Saving runs through the save function from the props,
 * whose answer travels back to the editor.
 */
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import type { PersonSectionProps } from './person-section-props'
import { baseRulesOf, roleNameOf } from './roles'
import { rulesSummary } from './rules'
import { RulesButton } from './rules-button'
import { SheetSection } from './sheet-section'
import { useAccessActions } from './use-access-actions'

/** What the person may open and do on top of their role. */
export function RulesSection({ person, board, locked, save }: PersonSectionProps) {
  const { id, name, rules, role } = person
  // Called before the return for owners, because hooks must run in the same order on every render.
  const sections = useAccessActions()
  if (role === 'owner')
    return <SheetSection title="Sections and actions" help="Owners always have everything." />

  const base = baseRulesOf(person, board.roles)
  // Empty both when there are no rules and when they change nothing, so it also serves as the test
  // for 'Customised'. Own rules of { time: 'view' } and no denied actions give one part ending in
  // "view only".
  const own = rulesSummary(rules, sections)
  const fromRole = rulesSummary(base, sections)
  return (
    <SheetSection
      title="Sections and actions"
      help="Switch a whole section off or to view only, let them act as a manager in one section, or switch single actions off."
    >
      <RulesButton
        title={own ? 'Customised' : fromRole ? 'As their role sets it' : 'As their role'}
        summary={own || fromRole || 'Every section and action their role opens'}
        disabled={locked}
        editor={{
          title: `Sections and actions: ${name}`,
          desc: `On top of their role (${roleNameOf(person, board.roles.profiles)}). Then view as ${firstName(name)} to check.`,
          value: rules,
          base,
          // The result of save must be returned, as the editor closes only when it is true.
          onSave: (changed, before) =>
            save(person, `Saved for ${firstName(name)}.`, () =>
              rpc('people.access.rules', id, changed, before),
            ),
        }}
      />
    </SheetSection>
  )
}
