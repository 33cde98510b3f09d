/*
 * Edits one level of a grade framework, new or saved, in a dialog with its people, pay and terms.
 * The changes gather in a local draft that the pay and terms parts update through `change`, and
 * `save` gets the whole level at once. Removing an unused level happens straight away, while one
 * with people or jobs first opens a panel to choose where they go. Saving, removing and moving
 * share one `saving` state, and each closes the dialog through the same callback.
 */
import { Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { GradeFramework, GradeFrameworkData, GradeLevel } from '../../../model/grades/framework'
import { listed, plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { LevelChip } from '../parts/level-chip'
import { LevelPay } from './level-pay'
import { LevelPeopleList } from './level-people-list'
import { LevelTerms } from './level-terms'
import type { OpenLevel } from './open-level'

interface LevelEditorProps {
  open: boolean
  opened: OpenLevel
  framework: Pick<GradeFramework, 'id' | 'data' | 'amounts'>
  /**
   * Together with `jobs` it decides whether the level can go at once or its people and jobs must
   * move first.
   */
  people: number
  jobs: number
  /**
   * Without it the fieldsets are disabled and the form's buttons are not drawn; the list of people
   * stays visible.
   */
  mayEdit: boolean
  save(level: GradeLevel): Promise<unknown>
  /** after its people and jobs went to another level, where it had any */
  remove(moveTo?: string): Promise<unknown>
  onPromote(person: { id: string; name: string }): void
  onClose(): void
}

export function LevelEditor({
  open,
  opened,
  framework,
  people,
  jobs,
  mayEdit,
  save,
  remove,
  onPromote,
  onClose,
}: LevelEditorProps) {
  // `saved` keeps the level as it was opened. The people list and the move panel use its code, as
  // the draft's code may already be retyped to one that nobody is on yet.
  const { level: saved, track, index } = opened
  // A new level is opened at a place past the end of its track: with 4 levels, index 4 is new and
  // index 3 is the last saved one.
  const isNew = index >= track.levels.length
  // Read on mount only, so a changed `opened` does not replace the draft while this component
  // stays mounted.
  const [level, setLevel] = useState(saved)
  // Held as the raw text, apart from the draft. Splitting and joining it on each keystroke would
  // get in the way of typing a comma, so `listed` makes the titles from it on saving.
  const [titles, setTitles] = useState(saved.titles.join(', '))
  const [moving, setMoving] = useState(false)
  const saving = useSaving()
  // A shallow merge: a part with a nested object such as `pay` has to bring the whole of it, or
  // its other fields are lost. It builds on this render's draft, so two calls in one event would
  // keep only the last; changes that belong together go in one call.
  const change = (part: Partial<GradeLevel>) => setLevel({ ...level, ...part })
  const isUsed = people + jobs > 0
  // For a used level the button only opens or closes the move panel, and nothing is sent until a
  // target is confirmed there. An unused one is removed without a target, and the dialog then
  // closes.
  const startRemoving = () => (isUsed ? setMoving(!moving) : saving.save(() => remove(), onClose))
  // The people list gets the draft's band only when its basis is gross, and none otherwise. The
  // level to promote to is the next one in the track, so the top level has none. The rename note
  // needs a saved, used level whose typed code differs, and shows "…" while the code is empty.
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="xl"
      title={
        isNew ? (
          `New level in ${track.name}`
        ) : (
          <span className="flex items-center gap-2">
            <LevelChip code={level.code} rank={index + 1} of={track.levels.length} />
            {listed(titles)[0] ?? track.name}
          </span>
        )
      }
      desc={
        isNew
          ? 'Give it a code, titles and a band. Jobs and people link to the code.'
          : `${track.name}, ${plural(people, 'person', 'people')}, ${plural(jobs, 'job')}`
      }
    >
      <EditForm
        mayEdit={mayEdit}
        saving={saving}
        onRemove={isNew ? undefined : startRemoving}
        onSave={() => saving.save(() => save({ ...level, titles: listed(titles) }), onClose)}
        onClose={onClose}
      >
        {moving && (
          <MovePanel
            code={saved.code}
            people={people}
            jobs={jobs}
            framework={framework.data}
            busy={saving.busy}
            onMove={to => saving.save(() => remove(to), onClose)}
          />
        )}
        {!isNew && isUsed && level.code !== saved.code && (
          <p className="text-muted text-sm">
            Renaming {saved.code} to {level.code || '…'}: its people, jobs and history move with it.
          </p>
        )}
        {level.todo && <NoteBox>{level.todo}</NoteBox>}
        <div className="grid items-start gap-x-8 gap-y-6 lg:grid-cols-[minmax(0,1.15fr)_minmax(0,1fr)]">
          <div className="grid gap-6">
            {!isNew && (
              <LevelPeopleList
                framework={framework.id}
                code={saved.code}
                band={level.pay.basis === 'gross' ? level.pay : undefined}
                above={track.levels[index + 1]?.code}
                mayAdd={mayEdit}
                onPromote={onPromote}
              />
            )}
            <fieldset disabled={!mayEdit} className="grid min-w-0 gap-6">
              <div className="grid grid-cols-[112px_minmax(0,1fr)] gap-3">
                <Field label="Code">
                  <FormInput
                    value={level.code}
                    maxLength={12}
                    onChange={code => change({ code: code.toUpperCase() })}
                  />
                </Field>
                <Field label="Titles" hint="Comma between them. The first shows on the ladder.">
                  <FormInput
                    value={titles}
                    onChange={setTitles}
                    maxLength={300}
                    placeholder="e.g. Senior Executive"
                  />
                </Field>
              </div>
              <LevelPay
                level={level}
                opened={opened}
                framework={framework.data}
                showsAmounts={framework.amounts}
                onChange={change}
              />
            </fieldset>
          </div>
          <fieldset disabled={!mayEdit} className="min-w-0 lg:border-line lg:border-l lg:pl-8">
            <LevelTerms level={level} defaultIncrement={framework.data.incrementPct} onChange={change} />
          </fieldset>
        </div>
      </EditForm>
    </FormModal>
  )
}

interface EditFormProps {
  mayEdit: boolean
  /**
   * The whole result of `useSaving`: it is spread into the form, and its busy flag also locks the
   * remove button while a request runs.
   */
  saving: ReturnType<typeof useSaving>
  /**
   * Undefined for a new level, which leaves the remove button out.
   */
  onRemove?: (() => void) | undefined
  onSave(): void
  onClose(): void
  children: ReactNode
}

/** Whoever may only read finds no buttons. */
const EditForm = ({ mayEdit, saving, onRemove, onSave, onClose, children }: EditFormProps) =>
  mayEdit ? (
    <DialogForm
      {...saving}
      label="Save level"
      aside={
        onRemove && (
          <Button variant="ghost" className="mr-auto text-bad" disabled={saving.busy} onClick={onRemove}>
            <Trash2 />
            Remove
          </Button>
        )
      }
      onSave={onSave}
      onClose={onClose}
    >
      {children}
    </DialogForm>
  ) : (
    <div className="grid grid-cols-1 gap-4">{children}</div>
  )

interface MovePanelProps {
  /**
   * The saved code, which is also the one to leave out of the choices.
   */
  code: string
  people: number
  jobs: number
  framework: GradeFrameworkData
  busy: boolean
  /**
   * Called with a picked code only, as the button stays disabled while nothing is chosen.
   */
  onMove(to: string): void
}

/** A level goes only once nobody is on it. */
function MovePanel({ code, people, jobs, framework, busy, onMove }: MovePanelProps) {
  // Empty until a level is picked, so there is no preselected target that could be confirmed by
  // mistake.
  const [to, setTo] = useState('')
  // Offers levels of every track, not just this one, as pairs of code and label. A level without
  // titles is labelled with its track's name. If the framework has no other level, the list is
  // empty and the button stays disabled.
  const others = framework.tracks.flatMap(track =>
    track.levels
      .filter(level => level.code !== code)
      .map(level => [level.code, `${level.code} · ${level.titles[0] ?? track.name}`] as const),
  )
  return (
    <div className="grid gap-3 rounded-lg border border-line-strong p-4">
      <p className="text-sm">
        <b className="font-semibold">
          {plural(people, 'person', 'people')} and {plural(jobs, 'job')} are on {code}. Move them first.
        </b>{' '}
        Each person gets a dated regrade entry with their pay unchanged; their history keeps {code}.
      </p>
      <div className="flex flex-wrap items-end gap-3">
        <div className="min-w-0 grow basis-60">
          <Field label="Move them to">
            <FormSelect value={to} onChange={setTo} placeholder="Pick a level" options={others} />
          </Field>
        </div>
        <Button variant="destructive" className="h-10" disabled={busy || !to} onClick={() => onMove(to)}>
          Move and remove {code}
        </Button>
      </div>
    </div>
  )
}
