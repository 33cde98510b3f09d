import { ChoicePills } from './choice-pills'

interface YesNoProps {
  question: string
  hint?: string
  /** undefined until somebody has answered */
  value: boolean | undefined
  onChange(value: boolean): void
}

/** A question that nothing goes on without an answer to. */
export const YesNo = ({ question, hint, value, onChange }: YesNoProps) => (
  <div className="grid grid-cols-1 justify-items-start gap-1.5">
    <p className="font-medium text-compact">{question}</p>
    <ChoicePills
      label={question}
      items={[
        ['yes', 'Yes'],
        ['no', 'No'],
      ]}
      {...(value !== undefined && { value: value ? 'yes' : 'no' })}
      onChange={answer => onChange(answer === 'yes')}
    />
    {hint && <p className="text-compact text-muted">{hint}</p>}
  </div>
)
