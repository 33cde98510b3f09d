/*
 * Edits the texts printed on the paper and can fill them again from the company's details. Each
 * field reads from `design` and writes back through `change`, so nothing is kept here and the
 * preview follows the typing. The address belongs to a designed header; phone, email, website and
 * footer line belong to a designed footer.
 */
import { defaultLetterheadDesign, registrationLine } from '../../../../model/letters/letterhead'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { StepSection } from '../../../ui/step-section'
import type { EditedLetterhead } from './use-letterhead'

/**
 * Keys of the design that are edited in a one-line input. The address has its own text area.
 */
type Line = 'name' | 'tagline' | 'phone' | 'email' | 'website' | 'extra'

/** The texts on the paper. Those of a part that is a picture stand in the picture. */
export function DetailFields({ letterhead }: { letterhead: EditedLetterhead }) {
  const { design, use, company, change } = letterhead
  const registration = registrationLine(company)
  // Replaces the texts, typed ones included, with the company's defaults, but keeps the chosen
  // looks. The five looks must come after the spread, because the later key wins; placed before it
  // they would be reset too.
  const takeOver = () => {
    const { layout, footer, type, mark, accent } = design
    change({ ...defaultLetterheadDesign(company), layout, footer, type, mark, accent })
  }
  // Props to spread into a `FormInput`. The limit is 90 characters unless given: 60 for the phone,
  // 140 for the footer line.
  const line = (key: Line, longest = 90) => ({
    value: design[key],
    maxLength: longest,
    onChange: (text: string) => change({ [key]: text }),
  })
  return (
    <StepSection
      title="Details"
      aside={
        <span className="text-compact">
          <LinkButton onClick={takeOver}>From company details</LinkButton>
        </span>
      }
    >
      <Field label="Company name">
        <FormInput {...line('name')} />
      </Field>
      <Field label="Tagline" hint="Optional, under the name">
        <FormInput {...line('tagline')} placeholder="Garments manufacturer and exporter" />
      </Field>
      {use.header === 'design' && (
        <Field label="Address">
          <FormTextArea
            rows={2}
            maxLength={200}
            value={design.address}
            onChange={address => change({ address })}
          />
        </Field>
      )}
      {use.footer === 'design' && (
        <>
          <Field label="Phone">
            <FormInput {...line('phone', 60)} />
          </Field>
          <Field label="Email">
            <FormInput {...line('email')} />
          </Field>
          <Field label="Website">
            <FormInput {...line('website')} />
          </Field>
          <Field
            label="Footer line"
            hint={
              registration && registration !== design.extra ? (
                <LinkButton onClick={() => change({ extra: registration })}>Use {registration}</LinkButton>
              ) : (
                'Optional: registration numbers, a licence, a slogan'
              )
            }
          >
            <FormInput {...line('extra', 140)} />
          </Field>
        </>
      )}
      <p className="text-compact text-muted">Leave a line empty to keep it off the page.</p>
    </StepSection>
  )
}
