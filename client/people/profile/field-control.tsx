/*
 * Picks the input for one profile field and wraps it with its label and hint. Value and change
 * handler go on to whichever control is picked, so the form above holds the text. The hint goes by
 * the profile in context, not by what is being typed.
 */
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { PersonField } from '../../ui/pickers/person-field'
import { usePeople } from '../use-people'
import { ChoiceChips } from './choice-chips'
import { choicesFor, fieldHint } from './field-editing'
import type { AnyField } from './profile-texts'
import { useProfile } from './use-profile'

interface FieldControlProps {
  field: AnyField
  /**
   * Text whatever the kind: a multi field carries its choices in one string, and reportsTo the id
   * of a person.
   */
  value: string
  onChange(text: string): void
}

/** One field of a profile with the control that its kind asks for. */
export function FieldControl({ field, ...control }: FieldControlProps) {
  // The order of the cases below matters: reportsTo is caught by its key before the kind is asked
  // for select, so it gets the people picker, with those who lead and without the person
  // themselves. A kind not named there falls to a plain text input.
  const { boot } = usePeople()
  const { profile } = useProfile()
  return (
    <Field label={field.label} hint={fieldHint(field, profile, boot)}>
      {field.kind === 'multi' ? (
        <ChoiceChips {...control} choices={boot.depts} />
      ) : field.key === 'reportsTo' ? (
        <PersonField
          {...control}
          people={boot.team.filter(({ id, leads }) => leads && id !== profile.id)}
          anyone="Nobody"
        />
      ) : field.kind === 'select' ? (
        <FormSelect {...control} options={choicesFor(field, boot)} />
      ) : field.kind === 'area' ? (
        <FormTextArea {...control} />
      ) : field.kind === 'date' ? (
        <DateInput {...control} />
      ) : (
        <FormInput {...control} lang={field.key === 'nameBangla' ? 'bn' : undefined} />
      )}
    </Field>
  )
}
