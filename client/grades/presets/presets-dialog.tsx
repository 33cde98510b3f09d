/*
 * Lets the user pick a preset from cards, look inside it and adopt it as the company's framework.
 * The cards are drawn from the list the caller already has, while a second list is fetched on
 * mounting; the picked key joins the two, and the contents appear below once the found preset
 * carries its data. Adopting sends only the key, and the framework that comes back goes to the
 * caller after the dialog has closed.
 */
import { Fragment, useState } from 'react'
import type { GradeFramework, GradePreset } from '../../../model/grades/framework'
import { levelTitle } from '../../../model/grades/levels'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { SourceLink } from '../page/notes-and-sources'
import { compactTaka } from '../parts/amounts'
import { PresetCard } from './preset-card'

interface PresetsDialogProps {
  open: boolean
  presets: GradePreset[]
  /**
   * Changes only the description under the title; adopting makes the same call either way.
   */
  hasFramework: boolean
  onClose(): void
  onAdopted(framework: GradeFramework): void
}

export function PresetsDialog({ open, presets, hasFramework, onClose, onAdopted }: PresetsDialogProps) {
  // The dialog doesn't wait for this answer. Until it comes, the caller's list serves for the name
  // on the button and for adopting.
  const whole = useLoaded(() => rpc('grades.presets'), [], { live: false })
  // Starts on the first card. With no presets this is undefined, no preset is found and the button
  // stays disabled. The list is read for the first render only, so a later change to it doesn't
  // move the pick.
  const [picked, setPicked] = useState(presets[0]?.key)
  // Once the fetched list is there it is the only one searched, so a card's key has to be in both
  // lists for its preset to stay usable.
  const preset = (whole.data ?? presets).find(({ key }) => key === picked)
  const saving = useSaving()
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="xl"
      title="Grade presets"
      desc={
        hasFramework
          ? "The one you pick becomes your current framework. Your old one stays, so people's history still reads."
          : 'Pick a starting point. You can change everything afterwards.'
      }
    >
      <DialogForm
        {...saving}
        busyLabel="Setting up…"
        label={preset ? `Use ${preset.name}` : 'Use it'}
        disabled={!preset}
        onSave={() =>
          preset &&
          saving.save(
            () => rpc('grades.preset.adopt', preset.key),
            framework => {
              onClose()
              onAdopted(framework)
            },
          )
        }
        onClose={onClose}
      >
        <div className="grid gap-3 sm:grid-cols-2 lg:grid-cols-3">
          {presets.map(one => (
            <PresetCard
              key={one.key}
              preset={one}
              isPicked={one.key === picked}
              onPick={() => setPicked(one.key)}
            />
          ))}
        </div>
        {preset?.data && <WhatsInside data={preset.data} />}
      </DialogForm>
    </FormModal>
  )
}

/**
 * A level with something left to do gets a dashed border, and its tooltip tells what instead of
 * the title. The lowest pay is tested against null, so a 0 is still printed. At most two notes and
 * three sources are shown: five sources end with "and 2 more". Note texts and source titles are
 * the React keys, so they have to differ within a preset.
 */
const WhatsInside = ({ data: { tracks, notes, sources } }: { data: NonNullable<GradePreset['data']> }) => (
  <section className="grid gap-4 rounded-lg border border-line p-4">
    <h3 className="font-semibold text-sm">What's inside</h3>
    {tracks.map(track => (
      <div key={track.key}>
        <p className="mb-1.5 text-compact text-muted">{track.name}</p>
        <ul className="flex flex-wrap gap-1.5">
          {track.levels.map(level => (
            <li
              key={level.code}
              title={level.todo || levelTitle(level)}
              className={mergeClasses(
                'num rounded-sm border border-line px-2 py-1 text-xs',
                level.todo && 'border-(--st-warn) border-dashed text-warn',
              )}
            >
              <b className="font-medium">{level.code}</b>
              {level.pay.min !== null && ` ${compactTaka(level.pay.min)}`}
            </li>
          ))}
        </ul>
      </div>
    ))}
    {notes.slice(0, 2).map(note => (
      <p key={note} className="text-compact text-muted">
        {note}
      </p>
    ))}
    {sources.length > 0 && (
      <p className="text-compact text-muted">
        Sources:{' '}
        {sources.slice(0, 3).map((source, at) => (
          <Fragment key={source.title}>
            {at > 0 && ', '}
            <SourceLink source={source} />
          </Fragment>
        ))}
        {sources.length > 3 && ` and ${sources.length - 3} more`}
      </p>
    )}
  </section>
)
