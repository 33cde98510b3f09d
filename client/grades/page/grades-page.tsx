/*
 * Loads the company's grade data over RPC and draws one of three bodies from it: the current
 * framework, a preset picker when there is none and the reader may edit, or a plain empty state.
 * The header buttons and the page parameters feed a single dialog state, so one dialog at most is
 * chosen at a time. A save in the framework view replaces `current` in the loaded data, while
 * adopting a preset, finishing increments or changing another framework asks for the data again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { GradesBoot } from '../../../model/grades/framework'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { LoadingBlock } from '../../ui/form/loading-block'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { GradeChangesDialog } from '../changes/grade-changes-dialog'
import { YearlyIncrementsDialog } from '../increments/yearly-increments-dialog'
import { PresetsDialog } from '../presets/presets-dialog'
import { StartFromPreset } from '../presets/start-from-preset'
import { FrameworkView } from './framework-view'
import { OtherFrameworks } from './other-frameworks'

type OpenDialog = 'changes' | 'increments' | 'presets'

/** The company's grade ladder, and what moves people on it. */
export function GradesPage({ params }: PageProps) {
  const { data: boot, error, setData, reload } = useLoaded(() => rpc('grades.boot'))
  // The parameters only give the first state, so a later change to them on a mounted page leaves
  // the dialog as it is. With both at '1' the increments dialog wins, and a value such as 'true'
  // opens none.
  const [dialog, setDialog] = useState<OpenDialog | undefined>(
    params.increments === '1' ? 'increments' : params.changes === '1' ? 'changes' : undefined,
  )
  const close = () => setDialog(undefined)
  // Stands below the hooks because React needs the same hooks in the same order on each render.
  // The error is looked at only while there is no data.
  if (!boot)
    return (
      <Page>
        {error ? <ErrorState title="Grades didn't load" error={error} retry={reload} /> : <LoadingBlock />}
      </Page>
    )

  // `current` may be missing even after loading, so the header buttons and the body each test for
  // it.
  const { current, frameworks, presets, can } = boot
  return (
    <Page width="dash">
      <PageHeader
        title="Grades"
        desc="Your grade ladder: levels, pay bands and how salary splits. Jobs, profiles, payroll and contracts all read from it."
        info="Basic pay drives provident fund, gratuity, the festival bonus cap and overtime, so each level's split keeps basic explicit. Legal presets (wage board gazettes) refuse pay below their floors."
        actions={<Actions boot={boot} onOpen={setDialog} />}
      />
      {current ? (
        <FrameworkView
          key={current.id}
          framework={current}
          presetName={presets.find(({ key }) => key === current.presetKey)?.name ?? ''}
          mayEdit={can.edit}
          onSaved={saved => setData(was => was && { ...was, current: saved })}
        />
      ) : can.edit ? (
        <StartFromPreset
          presets={presets}
          onAdopted={({ name }) => {
            toast.success(`${name} is your grade framework`)
            // Once the new data has a `current`, the body switches from the picker to the
            // framework view.
            void reload()
          }}
        />
      ) : (
        <EmptyState
          title="No grades yet"
          body="An owner or the People admin sets up the company's grades here."
        />
      )}
      {current && can.edit && frameworks.length > 1 && (
        <OtherFrameworks frameworks={frameworks.filter(({ active }) => !active)} onChanged={reload} />
      )}
      <DialogFor value={dialog}>
        {(shown, open) => (
          <>
            {shown === 'changes' && <GradeChangesDialog open={open} mayDecide={can.edit} onClose={close} />}
            {shown === 'increments' && <YearlyIncrementsDialog open={open} onClose={close} onDone={reload} />}
            {shown === 'presets' && (
              <PresetsDialog
                open={open}
                presets={presets}
                hasFramework={Boolean(current)}
                onClose={close}
                onAdopted={({ name }) => {
                  toast.success(`${name} is now your current framework`)
                  // If `current` comes back with another id, the `key` on `FrameworkView` remounts
                  // it, so no state of the former framework lingers there.
                  void reload()
                }}
              />
            )}
          </>
        )}
      </DialogFor>
    </Page>
  )
}

interface ActionsProps {
  boot: GradesBoot
  /**
   * The page passes its state setter straight in, so the name given here is the dialog that opens.
   */
  onOpen(dialog: OpenDialog): void
}

/**
 * Presets need the right to edit but no framework, so that button is there from the start with
 * other wording. The other two need a framework but not the right to edit, which is why
 * `GradeChangesDialog` is told separately through `mayDecide`.
 */
const Actions = ({ boot: { current, can }, onOpen }: ActionsProps) => (
  <>
    {can.edit && (
      <Button variant="outline" onClick={() => onOpen('presets')}>
        {current ? 'Presets' : 'Pick a preset'}
      </Button>
    )}
    {current && (
      <>
        <Button variant="outline" onClick={() => onOpen('changes')}>
          Promotions and increments
        </Button>
        <Button onClick={() => onOpen('increments')}>Yearly increments</Button>
      </>
    )}
  </>
)
