/*
 * Edits the settings of the careers page: address, introduction, accent colour and how long
 * applicants' data is kept. The form holds no state: each field shows a value from site and
 * reports a change through onChange, and the new value comes back as a prop. Nothing is saved from
 * here; in the settings page the changes gather in useCareers until its save.
 */
import { CAREERS_ACCENTS, type CareersSettings, dashed } from '../../../model/hiring/careers'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { TipField } from '../../ui/form/tip-field'
import { Input } from '../../ui/input'
import { Section } from '../../ui/layout'
import { ColourSwatches } from '../kit/colour-swatches'

interface CareersFormProps {
  site: CareersSettings
  /**
   * Gets just the field that changed, to be laid over the rest; a caller that replaced its
   * settings with it would lose the others.
   */
  onChange(part: Partial<CareersSettings>): void
}

/**
 * Months that show as chosen while the settings name none. It is for display alone: it isn't
 * passed to onChange until somebody picks it, and useCareers leaves recordingMonths out of the
 * request till then.
 */
const RECORDINGS_KEPT = 6

export const CareersForm = ({ site, onChange }: CareersFormProps) => (
  <>
    <Section title="Page" tour="hcp-settings">
      <div className="grid gap-5">
        <TipField
          label="Address"
          tip="Lowercase letters, numbers and dashes. The old address goes on leading here."
        >
          <AddressBox value={site.slug} onChange={slug => onChange({ slug })} />
        </TipField>
        <Field label="A few words about working here">
          <FormTextArea
            rows={4}
            maxLength={1200}
            value={site.intro}
            placeholder="What you do, where, how many people. Benefits: festival bonus, lunch, transport. Weekly holiday."
            onChange={intro => onChange({ intro })}
          />
        </Field>
        <ColourSwatches
          colours={CAREERS_ACCENTS}
          value={site.accent}
          onChange={accent => onChange({ accent })}
        />
      </div>
    </Section>
    <Section
      title="Keeping applicants' data"
      tour="hcp-retention"
      info="Applications that weren't successful are deleted after this time, keeping only anonymous counts for analytics. Recordings go sooner: they're the most personal part."
    >
      <div className="flex flex-wrap gap-x-10 gap-y-5">
        <TipField label="Applications">
          <ChoicePills<number>
            label="Keep applications"
            items={[
              [6, '6 months'],
              [12, '1 year'],
              [24, '2 years'],
            ]}
            value={site.retentionMonths}
            onChange={retentionMonths => onChange({ retentionMonths })}
          />
        </TipField>
        <TipField label="Video and voice">
          <ChoicePills<number>
            label="Keep recordings"
            items={[
              [3, '3 months'],
              [6, '6 months'],
              [12, '1 year'],
            ]}
            value={site.recordingMonths ?? RECORDINGS_KEPT}
            onChange={recordingMonths => onChange({ recordingMonths })}
          />
        </TipField>
      </div>
    </Section>
  </>
)

interface AddressBoxProps {
  id?: string
  value: string
  onChange(slug: string): void
}

/**
 * What is typed goes through dashed on each change, so the settings hold the result and not the
 * raw text, and the box shows that same result. The part before it is plain text and not in value.
 */
const AddressBox = ({ id, value, onChange }: AddressBoxProps) => (
  <div className="flex items-center gap-1 font-mono text-sm">
    <span className="text-muted">…/careers/</span>
    <Input
      id={id}
      aria-label="Careers page address"
      value={value}
      maxLength={48}
      spellCheck={false}
      autoCapitalize="none"
      className="min-w-0 font-mono"
      onChange={event => onChange(dashed(event.target.value))}
    />
  </div>
)
