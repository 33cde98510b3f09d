/*
 * Offers the choices that give the paper its look: what is shown of logo and name, the typeface of
 * the name, and the colour. `BrandChoices` keeps no state; each pick goes out through `change` as
 * a patch with one key, and the new value comes back in `design`. `Colours` relies on its caller
 * to hand it the accent in upper case. `MarkChoice` is exported too, so that it can be shown
 * switched off where there is no logo to choose.
 */
import type { ReactNode } from 'react'
import { LETTERHEAD_COLOURS, type LetterheadDesign } from '../../../../model/letters/letterhead'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { mergeClasses } from '../../../ui/merge-classes'

/**
 * The typeface is left out in just one case: the mark is 'logo' and there is a logo. A design that
 * says 'logo' while the company has none still offers it, as the name is then what can be styled.
 */
interface BrandChoicesProps {
  design: LetterheadDesign
  /**
   * Typed by the one key that is read, so a fuller company object fits as well.
   */
  company: { logo?: string }
  change(changes: Partial<LetterheadDesign>): void
  /** stands in place of the choice of a mark */
  withoutLogo: ReactNode
}

/** The company's mark, the face of its name, its colour. */
export const BrandChoices = ({ design, company: { logo }, change, withoutLogo }: BrandChoicesProps) => (
  <>
    <LabelledField label="Show">
      {logo ? <MarkChoice value={design.mark} onChange={mark => change({ mark })} /> : withoutLogo}
    </LabelledField>
    {(design.mark !== 'logo' || !logo) && (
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
  </>
)

interface MarkChoiceProps {
  value: LetterheadDesign['mark']
  onChange?(mark: LetterheadDesign['mark']): void
  disabled?: boolean
}

/**
 * `onChange` falls back to doing nothing, so a disabled choice can be rendered without a handler.
 */
export const MarkChoice = ({ value, onChange = () => {}, disabled }: MarkChoiceProps) => (
  <ChoicePills
    label="Show"
    items={[
      ['logo', 'Logo'],
      ['name', 'Name'],
      ['both', 'Both'],
    ]}
    value={value}
    disabled={disabled}
    onChange={onChange}
  />
)

function Colours({ value, onChange }: { value: string; onChange(colour: string): void }) {
  // An exact comparison of strings, so case matters. The browser's colour input answers in lower
  // case: '#1a2b3c' is passed on as '#1A2B3C', matches no preset and is then written in the pill
  // in place of "Other".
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
