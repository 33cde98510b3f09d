/*
 * Draws the board's patterns as a grid of cards and hands the hours that run between two dates to
 * TemporaryHours. The kind narrows the cards by arrangement but leaves the temporary hours below
 * them alone. Both ways to begin something, the dashed card and the add button, end in onWizard,
 * with a start that says whether it is new or comes from a template. No state is kept here:
 * opening, creating and changing all go up through the callbacks.
 */
import { Plus } from 'lucide-react'
import { plural } from '../../../model/words'
import type { PatternsBoard } from './board'
import { PatternCard } from './pattern-card'
import { ALL } from './pattern-filters'
import { TemporaryHours } from './temporary-hours'
import type { WizardStart } from './wizard/pattern-draft'

interface PatternsViewProps {
  board: PatternsBoard
  /** a kind of arrangement, or all */
  kind: string
  onOpen(pattern: string): void
  onWizard(start: WizardStart): void
  onChanged(): void
}

/** The patterns as cards, and hours for a while. */
export function PatternsView({ board, kind, onOpen, onWizard, onChanged }: PatternsViewProps) {
  const { patterns, templates, canCreate, canRules } = board
  // The first temporary template is the one the wizard opens with. Without one, or without
  // canRules, onAdd is undefined and TemporaryHours leaves its button out.
  const temporary = templates.find(template => template.temporary)
  return (
    <>
      <ul className="mb-8 grid gap-3 @lg:grid-cols-2">
        {patterns
          .filter(({ body }) => kind === ALL || body.arrangement === kind)
          .map(pattern => (
            <PatternCard key={pattern.id} board={board} pattern={pattern} onOpen={() => onOpen(pattern.id)} />
          ))}
        {canCreate && kind === ALL && (
          <li>
            <button
              type="button"
              onClick={() => onWizard({ from: 'new' })}
              className="no-hit flex h-full min-h-32 w-full flex-col items-center justify-center gap-1 rounded-lg border border-line-strong border-dashed p-4 text-sm transition-colors hover:border-violet hover:bg-violet-soft"
            >
              <Plus className="size-5 text-violet-ink" aria-hidden="true" />
              <span className="font-medium">New pattern</span>
              <span className="text-compact text-muted">
                Three questions, or one of {plural(templates.length, 'template')}
              </span>
            </button>
          </li>
        )}
      </ul>
      <TemporaryHours
        board={board}
        onAdd={canRules && temporary ? () => onWizard({ from: 'template', template: temporary }) : undefined}
        onChanged={onChanged}
      />
    </>
  )
}
