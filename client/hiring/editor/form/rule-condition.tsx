/*
 * Offers the input for a rule's condition that fits the kind of question: pills for yes or no, a
 * sign with a number, a list of the choices, or free text. Whatever the input, the condition goes
 * in and out as one string, so the caller needs no knowledge of the kinds.
 */
import { latinDigits } from '../../../../model/bangla-digits'
import type { JobQuestion } from '../../../../model/hiring/job'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { hasChoices } from './new-question'
import { limitOf, NUMBER_OPERATORS } from './question-rules'

interface RuleConditionProps {
  when: string
  question: JobQuestion
  onChange(when: string): void
}

/** The answer that a rule waits for, as its question's kind answers. */
export function RuleCondition({ when, question: { kind, options = [] }, onChange }: RuleConditionProps) {
  if (kind === 'yesno')
    return (
      <ChoicePills
        label="When they answer"
        size="sm"
        items={[
          ['yes', 'Yes'],
          ['no', 'No'],
          ['empty', 'Empty'],
        ]}
        value={when === 'yes' || when === 'empty' ? when : 'no'}
        onChange={onChange}
      />
    )
  if (kind === 'number') return <NumberCondition when={when} onChange={onChange} />
  // A condition over several choices, such as "any:A|B", matches no single entry of the list. The
  // colon gives it away and sends it on to the text field, where it can be read and edited as it
  // stands.
  if (hasChoices(kind) && !when.includes(':'))
    return (
      <NativeSelect
        aria-label={kind === 'multi' ? 'When they pick' : 'When the answer is'}
        value={when}
        onChange={onChange}
      >
        <option value="" disabled>
          Choose
        </option>
        <option value="empty">They leave it empty</option>
        {options
          .filter(option => option.trim())
          .map(option => (
            <option key={option} value={option}>
              {kind === 'multi' ? `They pick “${option}”` : `“${option}”`}
            </option>
          ))}
      </NativeSelect>
    )
  return (
    <FormInput
      value={when}
      aria-label="When the answer is"
      placeholder="empty, or an exact answer"
      onChange={onChange}
    />
  )
}

function NumberCondition({ when, onChange }: Omit<RuleConditionProps, 'question'>) {
  // "<1" splits into "<" and "1". A condition without a sign shows as "<" with an empty number.
  const { sign = '<', value } = limitOf(when)
  // Changing the sign over an empty number fills in 1, so picking ">=" gives ">=1"; a typed "0" is
  // kept, being a non-empty string. Typed text is turned into Latin digits first, because the
  // filter after it would throw other digits away. "12 years" ends up as "12", and clearing the
  // field leaves the sign alone.
  return (
    <div className="flex gap-2">
      <NativeSelect aria-label="Compare" value={sign} onChange={next => onChange(`${next}${value || 1}`)}>
        {Object.entries(NUMBER_OPERATORS).map(([key, label]) => (
          <option key={key} value={key}>
            {label}
          </option>
        ))}
      </NativeSelect>
      <FormInput
        value={value}
        aria-label="Number"
        inputMode="decimal"
        className="w-24"
        onChange={typed => onChange(sign + latinDigits(typed).replaceAll(/[^\d.]/g, ''))}
      />
    </div>
  )
}
