/*
 * Shows the parts of a guide as plain text fields and reports each edit as a whole new text
 * object. It keeps no state and doesn't check the lines or their separators; the caller holds the
 * text and turns it into a guide. Only the obligation ids are looked up here, for the hint at
 * their field.
 */
import type { GuideText } from '../../../model/compliance/guide'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { useCompliance } from '../data/use-compliance'
import { SectionLabel } from '../kit/section-label'

interface GuideFieldsProps {
  text: GuideText
  onChange(text: GuideText): void
}

/** The guide of an obligation, a line for each item. */
export function GuideFields({ text, onChange }: GuideFieldsProps) {
  const { rules } = useCompliance().boot
  // Builds the id, value and handler of one field. The id has to match the htmlFor of its row, or
  // the label loses its field. Spreading the text keeps the other fields as they were.
  const entry = (field: keyof GuideText) => ({
    id: `re-guide-${field}`,
    value: text[field],
    onChange: (value: string) => onChange({ ...text, [field]: value }),
  })
  // Typing "ob-026; OB-106" gives the ids OB-026 and OB-106, each followed by the title of its
  // rule. Empty pieces, as after a trailing comma, are dropped. An id without a rule reads "not
  // found"; this is only a hint and leaves the typed text as it is.
  const needed = text.needs
    .toUpperCase()
    .split(/[\s,;]+/)
    .filter(Boolean)
    .map(id => `${id} = ${rules.find(rule => rule.id === id)?.t ?? 'not found'}`)
  return (
    <>
      <SectionLabel tour="re-guide">The guide people see on each task</SectionLabel>
      <FormRow
        label="What this is"
        htmlFor="re-guide-summary"
        info="Two or three plain sentences: what it is and why it matters."
      >
        <FormTextArea {...entry('summary')} />
      </FormRow>
      <FormRow label="Do these first (obligation IDs)" htmlFor="re-guide-needs" hint={needed.join(' · ')}>
        <FormInput {...entry('needs')} placeholder="OB-026, OB-106" />
      </FormRow>
      <FormRow label="Have these ready (one per line)" htmlFor="re-guide-before">
        <FormTextArea {...entry('before')} />
      </FormRow>
      <FormRow
        label="Steps (one per line)"
        htmlFor="re-guide-steps"
        info={
          <>
            Four parts with “|” between them: the title, what happens, an official link and the document to
            upload. Leave a part empty when it doesn't apply.
            <br />
            Pay the challan | Choose the tax and the month | https://ibas.finance.gov.bd | Challan
          </>
        }
      >
        <FormTextArea {...entry('steps')} rows={8} />
      </FormRow>
      <FormRow
        label="Official links (one per line)"
        htmlFor="re-guide-links"
        info="What it's called, “|”, then the web address."
      >
        <FormTextArea {...entry('links')} />
      </FormRow>
      <FormRow label="Documents to keep (one per line)" htmlFor="re-guide-docs">
        <FormTextArea {...entry('docs')} />
      </FormRow>
      <FormRow label="Points to confirm with your adviser" htmlFor="re-guide-notes">
        <FormTextArea {...entry('notes')} />
      </FormRow>
    </>
  )
}
