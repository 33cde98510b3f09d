/*
 * Renders the questions that the template asks, followed by the details that the composer found
 * missing. Answers and fills are two separate records in the choices: questions write to the
 * first, missing details to the second. Each keystroke goes up through `onChange` as a changed
 * copy of one record, and the composer makes the letters anew from it. The missing details come in
 * two groups, people's and the company's, since they are to be completed in different places.
 */
import { DATE_DETAIL_KEYS, type MissingDetail } from '../../../model/letters/compose-letter'
import { MOST_LETTERS } from '../../../model/letters/sending'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { AskField } from '../ask-field'
import type { Composer } from './use-composer'
import type { Choices } from './use-draft'

interface LetterDetailsProps {
  choices: Choices
  composer: Composer
  onChange(changes: Partial<Choices>): void
}

/** What the letter asks for, and what nobody has told the company yet. */
export function LetterDetails({ choices, composer, onChange }: LetterDetailsProps) {
  const { template, answers, fills } = choices
  const { typed, letters } = composer
  // With one letter, `others` is empty and the title names that person. With none or several it
  // says "everyone's profile".
  const [only, ...others] = letters
  const whose = only && !others.length ? `${firstName(only.name)}'s profile` : "everyone's profile"
  // Fills are kept by key alone, not by person. What is typed once therefore counts for every
  // letter that lacks this detail, which is why the hint lists whom it is missing for, or gives
  // their number when there are more than MOST_LETTERS.
  const fill = (key: string, text: string) => onChange({ fills: { ...fills, [key]: text } })
  return (
    <>
      {template.asks.map(ask => (
        <AskField
          key={ask.key}
          ask={ask}
          value={answers[ask.key] ?? ''}
          onChange={text => onChange({ answers: { ...answers, [ask.key]: text } })}
        />
      ))}
      {typed.people.length > 0 && (
        <MissingFields
          title={`Not in ${whose} yet`}
          details={typed.people}
          fills={fills}
          onFill={fill}
          hintFor={({ people }) =>
            others.length
              ? `Missing for ${people.length > MOST_LETTERS ? plural(people.length, 'person', 'people') : people.join(', ')}. Typed here, it's used for them.`
              : "Typed here, it's used for this letter only. Add it to their profile so it's there next time."
          }
        />
      )}
      {typed.company.length > 0 && (
        <MissingFields
          title="Missing from the company's details"
          details={typed.company}
          fills={fills}
          onFill={fill}
          hintFor={() =>
            "Typed here, it's used for this letter. Add it once in Compliance › Tools › Company details and every letter has it."
          }
        />
      )}
    </>
  )
}

interface MissingFieldsProps {
  title: string
  details: MissingDetail[]
  fills: Record<string, string>
  onFill(key: string, text: string): void
  hintFor(detail: MissingDetail): string
}

/**
 * The title is there twice on purpose: the legend names the group for screen readers, and the
 * visible paragraph is hidden from them so that it isn't read out again.
 */
const MissingFields = ({ title, details, fills, onFill, hintFor }: MissingFieldsProps) => (
  <fieldset className="grid gap-3.5 rounded-md bg-surface p-3">
    <legend className="sr-only">{title}</legend>
    <p aria-hidden="true" className="font-medium text-compact">
      {title}
    </p>
    {details.map(detail => {
      const { key, label } = detail
      // Both kinds of input take the same pair of props. A key without a fill shows as an empty
      // text, which keeps the input controlled from the start.
      const entry = { value: fills[key] ?? '', onChange: (text: string) => onFill(key, text) }
      return (
        <Field key={key} label={label} hint={hintFor(detail)}>
          {DATE_DETAIL_KEYS.includes(key) ? <DateInput {...entry} /> : <FormInput {...entry} />}
        </Field>
      )
    })}
  </fieldset>
)
