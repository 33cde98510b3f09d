/*
 * Asks where a stage's steps should go before the stage is deleted. The dialog draws itself from
 * `view.leaving`, which holds the stage, the chosen destination and the number of steps. Picking
 * another destination writes a new `leaving` through `show`, and confirming hands no destination
 * over, so the choice has to stand in the view by then.
 */
import { plural } from '../../../../model/words'
import { Button } from '../../../ui/button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../../ui/dialog'
import { DialogFor } from '../../../ui/dialog-for'
import { Field } from '../../../ui/form/field'
import { NativeSelect } from '../../../ui/form/native-select'
import type { JourneyBuilder } from '../use-journey-builder'

/** A stage goes, and its steps need another one. */
export function DeleteStageDialog({ builder }: { builder: JourneyBuilder }) {
  const { draft, view, show, confirmStageDelete } = builder
  // Cancel and the dialog's own ways of closing both end here. Clearing `leaving` is what closes
  // it: there is no open flag beside it.
  const close = () => show({ leaving: undefined })
  // The select passes `stage` and `count` along with each new `to`, as `leaving` is written as one
  // whole value. With stages A, B and C and B leaving, the choices are A and C.
  return (
    <DialogFor value={view.leaving}>
      {({ stage, to, count }, open) => (
        <Dialog open={open} onOpenChange={shown => !shown && close()}>
          <DialogContent halo="danger" guard={false} className="sm:max-w-[440px]">
            <DialogHeader>
              <DialogTitle>Delete “{stage.t}”?</DialogTitle>
              <DialogDescription>
                Its {plural(count, 'step')} (every role's) move to another stage first. Nothing is lost.
              </DialogDescription>
            </DialogHeader>
            <Field label="Move the steps to">
              <NativeSelect value={to} onChange={next => show({ leaving: { stage, to: next, count } })}>
                {draft.stages
                  .filter(({ id }) => id !== stage.id)
                  .map(({ id, t }) => (
                    <option key={id} value={id}>
                      {t}
                    </option>
                  ))}
              </NativeSelect>
            </Field>
            <DialogFooter>
              <Button variant="ghost" onClick={close}>
                Cancel
              </Button>
              <Button variant="destructive" onClick={confirmStageDelete}>
                Delete stage, move {count}
              </Button>
            </DialogFooter>
          </DialogContent>
        </Dialog>
      )}
    </DialogFor>
  )
}
