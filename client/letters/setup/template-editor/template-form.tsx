/*
 * Lays out the fields of a template draft apart from its body: what the letter is, what it asks
 * for and how it is set out. It keeps no state: a field sends its new value up through onChange,
 * and the changed draft comes back as a prop. Plain fields go up by themselves, while the layout
 * choices sit together in opts and go up as one object.
 */
import type { LetterGroup, LetterOptions } from '../../../../model/letters/letter'
import type { TemplateDraft } from '../../../../model/letters/setup-methods'
import { codeText, withAddressee } from '../../../../model/letters/template-draft'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { StepSection } from '../../../ui/step-section'
import { AskedDetails } from './asked-details'
import { LONGEST_NAME } from './use-template-steps'

interface TemplateFormProps {
  draft: TemplateDraft
  groups: LetterGroup[]
  /**
   * The caller merges this at the top level, so asks and opts have to be complete whenever they
   * are sent.
   */
  onChange(changes: Partial<TemplateDraft>): void
}

export function TemplateForm({ draft, groups, onChange }: TemplateFormProps) {
  // The name's limit comes from use-template-steps, so the field and the steps share one number.
  // The choice of what to sign is cast to its type, so the compiler won't notice an option value
  // that the type lacks; a new one has to be added in both places.
  const { name, grp, code, descr, subject, asks, opts } = draft
  // Fills a layout change up to complete options: { seal: true } goes out with the heading,
  // closing and the rest as they were. Sent alone, it would replace them all. The addressee goes
  // round this, because withAddressee takes the options and gives back a full set itself.
  const setOpts = (changes: Partial<LetterOptions>) => onChange({ opts: { ...opts, ...changes } })
  return (
    <>
      <StepSection title="The letter">
        <Field label="Name">
          <FormInput
            maxLength={LONGEST_NAME}
            placeholder="NOC for travel abroad"
            value={name}
            onChange={name => onChange({ name })}
          />
        </Field>
        <div className="grid grid-cols-[1fr_120px] gap-3">
          <Field label="Kind">
            <NativeSelect value={grp} onChange={grp => onChange({ grp })}>
              {groups.map(({ id, label }) => (
                <option key={id} value={id}>
                  {label}
                </option>
              ))}
            </NativeSelect>
          </Field>
          <Field label="Code" hint="In its ref">
            <FormInput value={code} onChange={typed => onChange({ code: codeText(typed, LONGEST_CODE) })} />
          </Field>
        </div>
        <Field label="In a few words">
          <FormInput
            maxLength={160}
            placeholder="What it's for"
            value={descr}
            onChange={descr => onChange({ descr })}
          />
        </Field>
        <Field label="Subject" hint="Details work here too, e.g. {name}.">
          <FormInput maxLength={160} value={subject} onChange={subject => onChange({ subject })} />
        </Field>
      </StepSection>
      <AskedDetails asks={asks} onChange={asks => onChange({ asks })} />
      <StepSection title="Layout">
        <ChoicePills
          label="Who it is to"
          items={ADDRESSEES}
          value={opts.addressed ? 'person' : 'anybody'}
          onChange={to => onChange({ opts: withAddressee(opts, to === 'person') })}
        />
        <Field label="Title above the subject" optional>
          <FormInput
            maxLength={120}
            placeholder="TO WHOM IT MAY CONCERN"
            value={opts.heading}
            onChange={heading => setOpts({ heading })}
          />
        </Field>
        <Field label="Closing">
          <FormInput
            maxLength={120}
            placeholder="Sincerely,"
            value={opts.closing}
            onChange={closing => setOpts({ closing })}
          />
        </Field>
        <Field label="For them to sign">
          <NativeSelect value={opts.sign} onChange={sign => setOpts({ sign: sign as LetterOptions['sign'] })}>
            <option value="">Nothing</option>
            <option value="accept">Acceptance (an offer or appointment)</option>
            <option value="receipt">Receipt (a notice or warning)</option>
          </NativeSelect>
        </Field>
        <ToggleRow label="Company seal" on={opts.seal} onChange={seal => setOpts({ seal })} />
        <ToggleRow
          label="Ask them to confirm they've read it"
          on={opts.ack}
          onChange={ack => setOpts({ ack })}
        />
        <ToggleRow
          label="Staff can ask for it"
          on={opts.requestable}
          onChange={requestable => setOpts({ requestable })}
        />
      </StepSection>
    </>
  )
}

/**
 * Given to codeText with the typed text on each change; the field sets no maxLength of its own.
 */
const LONGEST_CODE = 6
/**
 * The ids exist only in this form. The draft has the yes or no of opts.addressed: true shows as
 * 'person', false as 'anybody', and a pick is turned back by comparing it with 'person'. Fixed as
 * constants, the ids keep their exact types instead of becoming plain strings.
 */
const ADDRESSEES = [
  ['person', 'To the person'],
  ['anybody', 'To whom it may concern'],
] as const
