/*
 * Draws the setup questions as a navigation list, with a heading where the section changes and an
 * icon for how each question was answered. It keeps no state of its own: the parent passes the
 * rows and the shown one, and a click only hands the row back through onShow.
 */
import { Ban, Check, CircleDashed, Clock, FileQuestion, type LucideIcon } from 'lucide-react'
import type { AnswerKind, SetupModule } from '../../../model/setup/setup'
import { mergeClasses } from '../../ui/merge-classes'
import { questionOf } from './questions'
import { keyOf, type SetupRow } from './rows'
import { SETUP_MODULES } from './setup-modules'

interface SetupStepListProps {
  module: SetupModule
  rows: SetupRow[]
  shown: SetupRow
  onShow(row: SetupRow): void
}

/**
 * A heading appears where a row's section differs from the row before it. The first row has none
 * before it, so it gets one too. Rows of one section must therefore stand together, or their
 * heading would repeat.
 */
export const SetupStepList = ({ module, rows, shown, onShow }: SetupStepListProps) => (
  <nav aria-label="Setup steps" className="grid gap-0.5 text-compact">
    {rows.map((row, at) => {
      // Compared by key, so the mark holds even if `shown` is another object than the one in
      // `rows`.
      const isShown = keyOf(row) === keyOf(shown)
      return (
        <div key={keyOf(row)}>
          {row.section !== rows[at - 1]?.section && (
            <p className={mergeClasses('px-2 pb-1 font-medium text-muted text-xs', at > 0 && 'pt-4')}>
              {sectionLabel(row, module)}
            </p>
          )}
          <button
            type="button"
            aria-current={isShown ? 'step' : undefined}
            onClick={() => onShow(row)}
            className={mergeClasses(
              'flex w-full items-center gap-2 rounded-md px-2 py-1.5 text-left hover:bg-hover',
              isShown && 'bg-surface font-medium',
            )}
          >
            <StepStateIcon state={row.state} isShown={isShown} />
            <span className="min-w-0 grow">{questionOf(row).title}</span>
            {!row.required && !row.state && <span className="text-muted text-xs">Optional</span>}
          </button>
        </div>
      )
    })}
  </nav>
)

export const sectionLabel = ({ section }: SetupRow, module: SetupModule) =>
  section === 'basics' ? 'Company basics' : SETUP_MODULES[module].label

/**
 * Shared by two kinds: an estimate looks as finished here as an exact answer.
 */
const DONE = { icon: Check, tone: 'text-good', label: 'Done' }
const STATES: Record<AnswerKind, { icon: LucideIcon; tone: string; label: string }> = {
  done: DONE,
  estimate: DONE,
  later: { icon: Clock, tone: 'text-warn', label: 'Later' },
  dont: { icon: FileQuestion, tone: 'text-warn', label: "Don't have it" },
  na: { icon: Ban, tone: 'text-muted', label: 'Not applicable' },
}

/**
 * A row without a state gets the dashed circle, and only that one changes colour while its
 * question is shown.
 */
function StepStateIcon({ state, isShown }: { state: AnswerKind | undefined; isShown: boolean }) {
  const open = { icon: CircleDashed, tone: isShown ? 'text-violet-ink' : 'text-muted', label: 'To answer' }
  const { icon: Icon, tone, label } = state ? STATES[state] : open
  return <Icon role="img" aria-label={label} className={mergeClasses('size-4 shrink-0', tone)} />
}
