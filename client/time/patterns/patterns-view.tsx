import { Plus } from 'lucide-react'
import { useState } from 'react'
import { arrangementTitle } from '../../../model/time/pattern-words'
import { ARRANGEMENTS } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { FormSelect } from '../../ui/form/form-entries'
import type { PatternsBoard } from './board'
import { PatternCard } from './pattern-card'
import { TemporaryHours } from './temporary-hours'
import type { WizardStart } from './wizard/pattern-draft'

interface PatternsViewProps {
  board: PatternsBoard
  onOpen(pattern: string): void
  onWizard(start: WizardStart): void
  onChanged(): void
}

/** The patterns as cards, and hours for a while. */
export function PatternsView({ board, onOpen, onWizard, onChanged }: PatternsViewProps) {
  const { patterns, templates, canCreate, canRules } = board
  const [kind, setKind] = useState('')
  const kinds = Object.keys(ARRANGEMENTS).filter(one => patterns.some(({ body }) => body.arrangement === one))
  const temporary = templates.find(template => template.temporary)
  return (
    <>
      {kinds.length > 1 && (
        <div className="mb-4 w-64">
          <FormSelect
            aria-label="Kind"
            placeholder="Every kind"
            value={kind}
            onChange={setKind}
            options={kinds.map(one => [one, arrangementTitle(one)] as const)}
          />
        </div>
      )}
      <ul className="mb-8 grid gap-3 md:grid-cols-2">
        {patterns
          .filter(({ body }) => !kind || body.arrangement === kind)
          .map(pattern => (
            <PatternCard key={pattern.id} board={board} pattern={pattern} onOpen={() => onOpen(pattern.id)} />
          ))}
        {canCreate && !kind && (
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
