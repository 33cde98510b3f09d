/*
 * First choice of the wizard: a bare arrangement or a ready template. It holds no state and passes
 * the choice to `wizard.beginWith` or `wizard.beginWithTemplate`, which take it from there.
 */
import { ARRANGEMENTS, type Arrangement } from '../../../../model/time/work-pattern'
import { onClock } from '../../../core/own-clock'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { ArrangementIcon } from '../arrangement-icon'
import type { PatternsBoard } from '../board'
import type { Wizard } from './use-pattern-wizard'

/** The arrangements to choose from, and patterns that are ready but for their people. */
export function KindStep({ board, wizard }: { board: PatternsBoard; wizard: Wizard }) {
  // The cards follow the order of the keys in `ARRANGEMENTS`, so reordering that object reorders
  // the screen. `Object.entries` types its keys as plain strings, hence the casts to
  // `Arrangement`. Templates come from the board instead and are passed on whole, since their body
  // and name are both needed for a draft. Their summary is visible as a tooltip alone.
  // `ArrangementIcon` gets an arrangement's key on a card, but the template's entire body on a
  // template button.
  return (
    <>
      <ul aria-label="Arrangement" className="grid gap-2 sm:grid-cols-2">
        {Object.entries(ARRANGEMENTS).map(([key, { title, description, example }]) => (
          <li key={key}>
            <button
              type="button"
              onClick={() => wizard.beginWith(key as Arrangement)}
              className="no-hit flex h-full w-full items-start gap-3 rounded-md border border-line-strong p-3.5 text-left transition-colors hover:border-violet hover:bg-violet-soft"
            >
              <ArrangementIcon of={key as Arrangement} />
              <span className="min-w-0 text-sm">
                <span className="font-medium">{title}</span>
                <span className="block text-compact text-muted">{description}</span>
                <span className="mt-1 block text-faint text-xs">{example}</span>
              </span>
            </button>
          </li>
        ))}
      </ul>
      <LabelledField label="Or start from a template">
        <div className="flex flex-wrap gap-2">
          {board.templates.map(template => (
            <button
              key={template.key}
              type="button"
              title={onClock(template.summary)}
              onClick={() => wizard.beginWithTemplate(template)}
              className="hit inline-flex h-8 items-center gap-1.5 rounded-full border border-line-strong px-3 text-compact transition-colors hover:bg-hover"
            >
              <ArrangementIcon of={template.body} bare />
              {template.name}
            </button>
          ))}
        </div>
      </LabelledField>
    </>
  )
}
