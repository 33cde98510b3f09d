/*
 * Edits what surrounds a letter's text: the addressee, subject, signer and enclosures. A field
 * shows the value set on the letter, or else the one worked out from the paper or the spec, so
 * untouched fields follow the answers and touched ones stop following. Each change goes to
 * writing.change as a part of the letter, and the paper is then worked out anew.
 */
import { useId } from 'react'
import { unescapePaper } from '../../../model/secretarial/paper-doc'
import { toggled } from '../../core/toggled'
import { Checkbox } from '../../ui/checkbox'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import type { LetterFormProps } from './letter-form-props'
import { SignedBy } from './signed-by'

/** What stands around the text of a letter: whom it goes to, who signs and what is enclosed. */
export function LetterEnvelope(props: LetterFormProps) {
  const { inHand, writing, view } = props
  const { letter, spec, paper } = inHand
  // Worked out from the answers on each render, so the list can change as questions are answered.
  // A spec without this function gives an empty list, and the group of checkboxes is left out.
  const enclosures = spec.enclosures?.(letter.answers, view) ?? []
  // The fallbacks use ?? so that a box somebody emptied stays empty; with || the default would
  // come straight back.
  return (
    <>
      <Field label="Addressed to" hint="Filled in from the company record. Change any line.">
        <FormTextArea
          value={letter.to ?? (paper.layout.to ?? []).map(unescapePaper).join('\n')}
          onChange={to => writing.change({ to })}
        />
      </Field>
      <Field label="Subject">
        <FormInput
          value={letter.subject ?? paper.layout.subject ?? ''}
          onChange={subject => writing.change({ subject })}
        />
      </Field>
      <SignedBy {...props} />
      {enclosures.length > 0 && (
        <Enclosures
          all={enclosures}
          chosen={letter.enclosures ?? enclosures}
          onChange={chosen => writing.change({ enclosures: chosen })}
        />
      )}
      <Field label="Other enclosures" optional hint="One per line.">
        <FormTextArea
          rows={2}
          value={letter.otherEnclosures ?? ''}
          onChange={otherEnclosures => writing.change({ otherEnclosures })}
        />
      </Field>
    </>
  )
}

interface EnclosuresProps {
  all: string[]
  /**
   * The full list until somebody changes a box, so everything starts ticked.
   */
  chosen: string[]
  /**
   * Takes the whole new list, not just the entry that changed.
   */
  onChange(chosen: string[]): void
}

function Enclosures({ all, chosen, onChange }: EnclosuresProps) {
  // Ties each label to its checkbox, with ids that stay unique on the page.
  const ids = useId()
  return (
    <fieldset className="grid gap-2">
      <legend className="mb-1.5 font-medium text-compact">Enclosures</legend>
      {all.map((enclosure, place) => (
        <label key={enclosure} htmlFor={`${ids}-${place}`} className="flex items-start gap-2.5 text-sm">
          <Checkbox
            id={`${ids}-${place}`}
            className="mt-0.5"
            checked={chosen.includes(enclosure)}
            onCheckedChange={() => onChange(toggled(chosen, enclosure))}
          />
          {enclosure}
        </label>
      ))}
    </fieldset>
  )
}
