/*
 * Moves the people of one framework onto the one the server proposes, in a dialog that loads a
 * plan and sends back a level map and a starting day. The plan has a row for each old level with a
 * suggested new one; picks made here are kept apart and laid over the plan on each render, so the
 * plan itself is not edited. Saving waits for a plan, a day and a target on each row. Its answer
 * becomes the toast, then the dialog closes and the caller is told.
 */
import { ArrowRight } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import type { MigrationPlan } from '../../../model/grades/migration'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { movedText } from '../parts/moved-text'

interface MovePeopleDialogProps {
  open: boolean
  /** that they leave */
  framework: { id: string; name: string }
  onClose(): void
  onDone(): void
}

/** Takes everybody from an old framework onto the current one, level by level. */
export function MovePeopleDialog({ open, framework, onClose, onDone }: MovePeopleDialogProps) {
  const {
    data: plan,
    error,
    reload,
  } = useLoaded(() => rpc('grades.framework.migration', framework.id), [framework.id], { live: false })
  // Holds only the rows the user changed, keyed by the old level's code. A row left alone has no
  // key here, which lets the plan's suggestion show through in the map below.
  const [chosen, setChosen] = useState<Record<string, string>>({})
  // The function is passed uncalled, so React runs it for the first render only and a picked day
  // isn't reset later.
  const [effective, setEffective] = useState(todayBd)
  const saving = useSaving()
  // A pick wins over the suggestion: a row from A1 to B1 gives B1, and B2 once chosen holds { A1:
  // 'B2' }. The ?? passes over only null and undefined, so an empty target stays empty and the
  // disabled check finds it. Before the plan arrives the map is empty.
  const map = Object.fromEntries(plan?.rows.map(({ code, to }) => [code, chosen[code] ?? to]) ?? [])
  // The target comes from the plan on screen, so the map is sent with the framework whose levels
  // it was picked from.
  const move = (onto: MigrationPlan['to']) =>
    saving.save(
      () => rpc('grades.framework.migrate', framework.id, onto.id, { map, effective }),
      ({ raised, ...moved }) => {
        // The raised count is split off so that movedText gets just the rest; a count of 0 is
        // falsy and drops the second half of the sentence.
        toast.success(
          `${movedText(moved)} moved to ${onto.name}${raised ? `; ${raised} raised to the legal minimum` : ''}`,
        )
        onClose()
        onDone()
      },
    )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title={`Move people from ${framework.name}`}
      desc={
        plan &&
        `Onto ${plan.to.name}. Each person gets a dated entry with their pay; their history keeps ${framework.name}.`
      }
    >
      <DialogForm
        {...saving}
        busyLabel="Moving…"
        label={`Move ${plural(plan?.people ?? 0, 'person', 'people')}`}
        disabled={!plan || !effective || Object.values(map).includes('')}
        onSave={() => plan && move(plan.to)}
        onClose={onClose}
      >
        {!plan && <NotLoaded compact rows={4} error={error} retry={reload} />}
        {plan?.wageBoard && (
          <NoteBox>
            A newer version of the same legal preset: recorded as a wage board revision, and anyone paid below
            a new legal minimum is raised to it (onto their salary line too).
          </NoteBox>
        )}
        {plan?.rows.map(({ code, title, people, jobs }) => (
          <div
            key={code}
            className="grid grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-3 text-sm"
          >
            <div className="min-w-0">
              <p className="truncate">
                <b className="font-semibold">{code}</b> {title}
              </p>
              <p className="text-compact text-muted">
                {plural(people, 'person', 'people')}
                {jobs > 0 && ` · ${plural(jobs, 'job')}`}
              </p>
            </div>
            <ArrowRight aria-label="to" className="size-4 text-faint" />
            <FormSelect
              aria-label={`New level for ${code}`}
              placeholder="Pick a level"
              value={map[code]}
              onChange={to => setChosen({ ...chosen, [code]: to })}
              options={plan.levels.flatMap(({ levels }) =>
                levels.map(level => [level.code, `${level.code} · ${level.title}`] as const),
              )}
            />
          </div>
        ))}
        <Field label="From">
          <DateInput value={effective} onChange={setEffective} />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
