/*
 * Lists the frameworks it is given, each with its standing and the actions its state allows, and
 * holds one dialog for moving people off the framework that was picked. The rows send the archive
 * and activate requests themselves, whereas a move is left to the dialog. No copy of the list is
 * kept: `onChanged` is called after a row's request succeeds and is also the dialog's `onDone`, so
 * fresh data has to come from the parent.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import type { FrameworkSummary } from '../../../model/grades/framework'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { useStep } from '../../ui/form/use-saving'
import { Card, Section } from '../../ui/layout'
import { MovePeopleDialog } from '../presets/move-people-dialog'

interface OtherFrameworksProps {
  /**
   * The page leaves the active framework out before passing these.
   */
  frameworks: FrameworkSummary[]
  onChanged(): void
}

export function OtherFrameworks({ frameworks, onChanged }: OtherFrameworksProps) {
  // Holds the picked framework itself, so one dialog outside the rows serves them all; undefined
  // means none is picked.
  const [moving, setMoving] = useState<FrameworkSummary>()
  return (
    <Section
      title="Other frameworks"
      info="Kept so people's grade history still reads. Make one current to use it for new jobs and grade changes; move the people still on an old one across before archiving it."
    >
      <Card>
        {frameworks.map(framework => (
          <OtherFramework
            key={framework.id}
            framework={framework}
            onMove={() => setMoving(framework)}
            onChanged={onChanged}
          />
        ))}
      </Card>
      <DialogFor value={moving}>
        {(framework, open) => (
          <MovePeopleDialog
            open={open}
            framework={framework}
            onClose={() => setMoving(undefined)}
            onDone={onChanged}
          />
        )}
      </DialogFor>
    </Section>
  )
}

interface OtherFrameworkProps {
  framework: FrameworkSummary
  onMove(): void
  onChanged(): void
}

/**
 * People still on a framework swap "Archive" for "Move people across": with 3 people only the move
 * is offered, with 0 only archiving. "Make current" stands beside either. Bringing back uses the
 * same RPC as archiving, with `false` as its last argument.
 */
function OtherFramework({ framework, onMove, onChanged }: OtherFrameworkProps) {
  // The standing tests `archived` first, so an archived framework that has an `effectiveFrom`
  // still reads "Archived".
  const { id, name, archived, effectiveFrom, people } = framework
  const { busy, step } = useStep()
  // `done` names the step and is also the text of the toast. If `work` rejects, the `await`
  // throws, so neither the toast nor `onChanged` follows and the error goes to `step`.
  const act = (work: () => Promise<unknown>, done: string) =>
    step(done, async () => {
      await work()
      toast.success(done)
      onChanged()
    })
  // Spread into each button of the row, so none of them can start a second request while `busy` is
  // set.
  const button = { size: 'sm', variant: 'outline', disabled: Boolean(busy) } as const
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2 border-line border-t px-4 py-3 first:border-t-0">
      <div className="min-w-0 grow basis-60">
        <p className="font-medium text-sm">{name}</p>
        <p className="text-compact text-muted">
          {archived ? 'Archived' : effectiveFrom ? `From ${shortDate(effectiveFrom)}` : 'Not current'}
          {people > 0 && (
            <span className="text-warn">
              {' · '}
              {people === 1 ? '1 person is still on it' : `${people} people are still on it`}
            </span>
          )}
        </p>
      </div>
      {archived ? (
        <Button
          {...button}
          onClick={() => act(() => rpc('grades.framework.archive', id, false), 'Brought back')}
        >
          Bring back
        </Button>
      ) : (
        <>
          {people > 0 ? (
            <Button {...button} onClick={onMove}>
              Move people across
            </Button>
          ) : (
            <Button {...button} onClick={() => act(() => rpc('grades.framework.archive', id), 'Archived')}>
              Archive
            </Button>
          )}
          <Button
            {...button}
            onClick={() => act(() => rpc('grades.framework.activate', id), `${name} is now current`)}
          >
            Make current
          </Button>
        </>
      )}
    </div>
  )
}
