/*
 * Edits the framework's name, default increment, tracks and level order in a dialog, and saves
 * them together. Changes gather in local state and reach the server only on save, which sends the
 * framework's data with the edited parts laid over it. Each track box works on one track and hands
 * back a changed copy, which replaces the old one in the list.
 */
import { ChevronLeft, ChevronRight, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import type { GradeFramework, GradeTrack } from '../../../model/grades/framework'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { NumberInput } from '../../ui/form/number-input'
import { useSaving } from '../../ui/form/use-saving'
import { LevelChip } from '../parts/level-chip'

interface FrameworkSettingsDialogProps {
  open: boolean
  framework: GradeFramework
  onSaved(framework: GradeFramework): void
  onClose(): void
}

export function FrameworkSettingsDialog({ open, framework, onSaved, onClose }: FrameworkSettingsDialogProps) {
  const { id, version, data, usage } = framework
  // These three states start from the framework as it was when the dialog mounted; a newer
  // framework prop doesn't alter them.
  const [name, setName] = useState(framework.name)
  const [incrementPct, setIncrementPct] = useState(data.incrementPct)
  // A track added here gets a key made from the clock, so its key doesn't depend on its name or
  // place and stays the same while both are edited.
  const [tracks, setTracks] = useState(data.tracks)
  const saving = useSaving()
  // One person or one job on any of the levels is enough. A code that is absent from the counts
  // reads the same as a count of 0.
  const isUsed = ({ levels }: GradeTrack) => levels.some(({ code }) => usage.people[code] || usage.jobs[code])
  // A blank name falls back to the stored one. The id and version are those of the framework the
  // dialog was given, and parts of the data that can't be edited here, such as the splits, go back
  // unchanged.
  const save = () =>
    saving.save(
      () =>
        rpc('grades.framework.save', {
          id,
          version,
          name: name.trim() || framework.name,
          data: { ...data, tracks, incrementPct },
        }),
      saved => {
        // Runs only with a saved result, so the parent has the new framework before the dialog
        // closes.
        onSaved(saved)
        toast.success('Framework saved')
        onClose()
      },
    )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title="Framework settings"
      desc="Saved as a new version; people's history keeps the version of its day."
    >
      <DialogForm {...saving} onSave={save} onClose={onClose}>
        <Field label="Name">
          <FormInput value={name} onChange={setName} maxLength={80} />
        </Field>
        <Field
          label="Yearly increment (% of basic)"
          hint="For every level that doesn't set its own. Promotions and the yearly round use it."
        >
          <NumberInput
            max={50}
            placeholder="None set"
            value={incrementPct}
            onChange={percent => setIncrementPct(percent ?? null)}
          />
        </Field>
        <section>
          <h3 className="font-medium text-compact">Tracks and level order</h3>
          <p className="text-compact text-muted">
            Most junior first. Promote moves someone one level up their track.
          </p>
          <div className="mt-2 grid gap-3">
            {tracks.map((track, at) => (
              <TrackBox
                key={track.key}
                track={track}
                keptFor={
                  isUsed(track)
                    ? 'People or jobs are on its levels'
                    : tracks.length === 1
                      ? 'The only track'
                      : ''
                }
                onChange={next => setTracks(tracks.with(at, next))}
                onRemove={() => setTracks(tracks.toSpliced(at, 1))}
              />
            ))}
            <Button
              variant="ghost"
              size="sm"
              className="justify-self-start"
              onClick={() =>
                setTracks([
                  ...tracks,
                  { key: `track-${Date.now().toString(36)}`, name: `Track ${tracks.length + 1}`, levels: [] },
                ])
              }
            >
              <Plus />
              Add a track
            </Button>
          </div>
        </section>
      </DialogForm>
    </FormModal>
  )
}

interface TrackBoxProps {
  track: GradeTrack
  /** why it can't be removed; empty where it can */
  keptFor: string
  /**
   * Gets the full track, as a new object.
   */
  onChange(track: GradeTrack): void
  onRemove(): void
}

function TrackBox({ track, keptFor, onChange, onRemove }: TrackBoxProps) {
  const { name, levels } = track
  // Swaps the level at this place with the next one. With levels A, B, C, swap(1) takes B and C,
  // reverses them and gives A, C, B. Moving down therefore passes the place before. The buttons at
  // both ends are disabled, which keeps -1 out: toSpliced would count that from the end. The array
  // it starts from is not changed.
  const swap = (at: number) =>
    onChange({ ...track, levels: levels.toSpliced(at, 2, ...levels.slice(at, at + 2).reverse()) })
  return (
    <div className="rounded-lg border border-line p-3">
      <div className="flex items-center gap-2">
        <FormInput
          aria-label="Track name"
          value={name}
          maxLength={60}
          onChange={next => onChange({ ...track, name: next })}
        />
        <Button
          variant="ghost"
          className="text-bad"
          disabled={Boolean(keptFor)}
          title={keptFor || undefined}
          onClick={onRemove}
        >
          Remove
        </Button>
      </div>
      {levels.length > 0 && (
        <ol className="mt-3 flex flex-wrap gap-2">
          {levels.map(({ code }, at) => (
            <li key={code} className="flex items-center rounded-md border border-line">
              <StepButton label={`Move ${code} down`} disabled={!at} onClick={() => swap(at - 1)}>
                <ChevronLeft />
              </StepButton>
              <LevelChip code={code} size="sm" className="border-transparent" />
              <StepButton
                label={`Move ${code} up`}
                disabled={at === levels.length - 1}
                onClick={() => swap(at)}
              >
                <ChevronRight />
              </StepButton>
            </li>
          ))}
        </ol>
      )}
    </div>
  )
}

interface StepButtonProps {
  label: string
  disabled: boolean
  onClick(): void
  children: ReactNode
}

/**
 * The children are bare icons, so the label is what names the button to a screen reader.
 */
const StepButton = ({ label, ...rest }: StepButtonProps) => (
  <Button variant="ghost" size="icon" className="size-8" aria-label={label} {...rest} />
)
