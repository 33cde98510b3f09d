import { LETTERHEAD_COLOURS } from '../../../../model/letters/letterhead'
import { useApp } from '../../../core/app-context'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { LinkButton } from '../../../ui/form/link-button'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { mergeClasses } from '../../../ui/merge-classes'
import { StepSection } from '../../../ui/step-section'
import { usePicture } from '../use-picture'
import type { EditedLetterhead } from './use-letterhead'

/** What makes the paper the company's own: its mark, the face of its name, its colour. */
export function BrandFields({ letterhead }: { letterhead: EditedLetterhead }) {
  const { design, company, change } = letterhead
  const hasLogo = Boolean(company.logo)
  return (
    <StepSection title="Brand">
      <LabelledField label="Show">
        <ChoicePills
          label="Show"
          items={[
            ['logo', 'Logo'],
            ['name', 'Name'],
            ['both', 'Both'],
          ]}
          value={hasLogo ? design.mark : 'name'}
          disabled={!hasLogo}
          onChange={mark => change({ mark })}
        />
        {!hasLogo && <NoLogo letterhead={letterhead} />}
      </LabelledField>
      {(design.mark !== 'logo' || !hasLogo) && (
        <LabelledField label="Name in">
          <ChoicePills
            label="Name in"
            items={[
              ['sans', 'Modern'],
              [
                'serif',
                <span key="serif" className="font-serif">
                  Traditional
                </span>,
              ],
            ]}
            value={design.type}
            dropdown={false}
            onChange={type => change({ type })}
          />
        </LabelledField>
      )}
      <LabelledField label="Colour">
        <Colours value={design.accent.toUpperCase()} onChange={accent => change({ accent })} />
      </LabelledField>
    </StepSection>
  )
}

function NoLogo({ letterhead: { busy, uploadLogo } }: { letterhead: EditedLetterhead }) {
  const { user } = useApp()
  const { pick, picker } = usePicture(picture => void uploadLogo(picture))
  if (user.role !== 'owner')
    return (
      <p className="mt-2 text-compact text-muted">
        An owner adds the company logo (here, or in Compliance › Tools).
      </p>
    )
  return (
    <p className="mt-2 text-compact text-muted">
      No logo yet.{' '}
      <LinkButton disabled={Boolean(busy)} onClick={pick}>
        {busy === 'logo' ? 'Saving…' : 'Upload logo'}
      </LinkButton>
      {picker}
    </p>
  )
}

function Colours({ value, onChange }: { value: string; onChange(colour: string): void }) {
  const isOther = !LETTERHEAD_COLOURS.some(colour => colour === value)
  return (
    <div className="flex flex-wrap items-center gap-2.5">
      {LETTERHEAD_COLOURS.map(colour => (
        <button
          key={colour}
          type="button"
          aria-label={`Colour ${colour}`}
          aria-pressed={colour === value}
          onClick={() => onChange(colour)}
          className="size-7 rounded-full border border-line-strong ring-violet ring-offset-2 ring-offset-card aria-pressed:ring-2"
          style={{ backgroundColor: colour }}
        />
      ))}
      <label
        className={mergeClasses(
          'relative flex h-8 cursor-pointer items-center gap-2 rounded-full border border-line-strong pr-3 pl-2 text-compact has-focus-visible:ring-3 has-focus-visible:ring-violet/30',
          isOther && 'border-violet ring-1 ring-violet',
        )}
      >
        <span className="size-4 rounded-full" style={{ backgroundColor: value }} />
        {isOther ? value : 'Other'}
        <input
          type="color"
          aria-label="Another colour"
          value={value}
          onChange={event => onChange(event.target.value.toUpperCase())}
          className="absolute inset-0 size-full cursor-pointer opacity-0"
        />
      </label>
    </div>
  )
}
