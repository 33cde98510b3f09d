import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { firstWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import type { PersonSectionProps } from './person-access-sheet'
import { baseRulesOf, roleNameOf } from './roles'
import { rulesSummary } from './rules'
import { RulesEditor } from './rules-editor'
import { SheetSection } from './sheet-section'
import { useAccessActions } from './use-access-actions'

/** What the person may open and do on top of their role. */
export function RulesSection({ person, board, locked, save }: PersonSectionProps) {
  const { id, name, rules, role } = person
  const sections = useAccessActions()
  const [editing, setEditing] = useState<true>()
  if (role === 'owner')
    return <SheetSection title="Sections and actions" help="Owners always have everything." />

  const base = baseRulesOf(person, board.roles)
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
        onClick={() => setEditing(true)}
      />
      <DialogFor value={editing}>
        {(_, open) => (
          <RulesEditor
            open={open}
            title={`Sections and actions: ${name}`}
            desc={`On top of their role (${roleNameOf(person, board.roles.profiles)}). Then view as ${firstWord(name)} to check.`}
            value={rules}
            base={base}
            onClose={() => setEditing(undefined)}
            onSave={changed =>
              save(person, `Saved for ${firstWord(name)}.`, () => rpc('people.access.rules', id, changed))
            }
          />
        )}
      </DialogFor>
    </SheetSection>
  )
}

interface RulesButtonProps {
  title: string
  summary: string
  disabled?: boolean
  onClick(): void
}

/** Says in two lines what is set, and opens it. */
export function RulesButton({ title, summary, disabled, onClick }: RulesButtonProps) {
  return (
    <button
      type="button"
      disabled={disabled}
      onClick={onClick}
      className="no-hit flex w-full items-center gap-3 rounded-lg border border-line-strong px-3 py-2.5 text-left transition-colors enabled:hover:bg-hover disabled:opacity-55"
    >
      <span className="min-w-0 grow">
        <span className="block font-medium text-sm">{title}</span>
        <span className="block text-compact text-muted">{summary}</span>
      </span>
      <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
    </button>
  )
}
