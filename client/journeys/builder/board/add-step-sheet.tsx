/*
 * Lets people add a step on screens below the lg breakpoint, through a floating button that opens
 * a sheet. The sheet offers the stage, the kinds of step and a way over to the library. It keeps
 * no state of its own: view.panel says whether it is open, and show changes both the panel and the
 * target stage.
 */
import { Library, Plus } from 'lucide-react'
import type { StepKind } from '../../../../model/journeys/vocabulary'
import { Button } from '../../../ui/button'
import { ChoiceChips } from '../../../ui/choice-chips'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { KindGrid } from '../../../ui/workplace/palette'
import { STEP_TILES } from '../step-kinds'
import type { JourneyBuilder } from '../use-journey-builder'

/** Where the palette has no room. */
export function AddStepSheet({ builder }: { builder: JourneyBuilder }) {
  // An open step hides the floating button. Until there is a target no stage is marked; picking
  // one stores its id through show, since addStep is handed only the kind.
  const { draft, target, view, show, addStep } = builder
  return (
    <div className="lg:hidden">
      {!view.openStep && (
        <Button
          className="fixed right-4 bottom-[calc(16px+var(--sa-bottom))] z-20 shadow-float"
          onClick={() => show({ panel: 'add' })}
        >
          <Plus />
          Add a step
        </Button>
      )}
      <PanelSheet open={view.panel === 'add'} onClose={() => show({ panel: '' })} title="Add a step">
        <div className="grid gap-4 pt-4">
          <ChoiceChips
            label="Stage"
            options={Object.fromEntries(draft.stages.map(({ id, t }) => [id, t]))}
            value={target?.id ?? ''}
            onChange={id => show({ target: String(id) })}
          />
          <KindGrid kinds={STEP_TILES} onPick={kind => addStep(kind as StepKind)} />
          <Button variant="outline" onClick={() => show({ panel: 'library' })}>
            <Library />
            Add a whole role from the library
          </Button>
        </div>
      </PanelSheet>
    </div>
  )
}
