/*
 * Edits the company's details together with its calling hours, as one part with one save. The
 * opening values are merged from the company's own setup and the call rules, and each field then
 * changes just its own key. What the company has in use today is shown only as a placeholder,
 * apart from what was typed.
 */
import { FormInput } from '../../ui/form/form-entries'
import { TipField } from '../../ui/form/tip-field'
import { HourSelect } from './hour-select'
import type { PartProps } from './part-props'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { usePart } from './use-part'

export function CompanySetup({ setup, head, onSaved }: PartProps) {
  // `usePart` gets a function that builds the opening values, not the values themselves. The name
  // 'company' says which part is being saved.
  const { value, change, form, save } = usePart(
    'company',
    () => {
      // The hours are kept with the rules, not with the company, so they are picked out here.
      // They're spread last, which means they would win over fields of the same name in the
      // company's setup.
      const { startHour, stopHour } = setup.rules
      return { ...setup.setup.company, startHour, stopHour }
    },
    { onSaved },
  )
  // what stands in messages as long as nothing is written here
  const usual = setup.sales.company
  // Shared by the two address fields. Capitals and spelling marks would get in the way of a web
  // address, and `as const` keeps the values as exact literals, which typed input props need.
  const web = { type: 'url', spellCheck: false, autoCapitalize: 'none' } as const
  return (
    <SetupScreen {...head}>
      <SetupForm {...form} onSave={() => save(value, 'Company and calling hours saved.')}>
        <SetupCard>
          <TipField label="Company name">
            <FormInput
              maxLength={60}
              placeholder={usual.name}
              value={value.name}
              onChange={name => change({ name })}
            />
          </TipField>
          <TipField label="What you do, in one line" tip="Goes into your first messages to a lead. Optional.">
            <FormInput
              maxLength={160}
              placeholder="E.g. We supply cement and rods to shops across the country."
              value={value.about}
              onChange={about => change({ about })}
            />
          </TipField>
          <TipField label="Website">
            <FormInput
              {...web}
              maxLength={120}
              placeholder={usual.website || 'www.example.com'}
              value={value.website}
              onChange={website => change({ website })}
            />
          </TipField>
          <TipField
            label="Booking link"
            tip="A page where leads pick a time themselves. Without one, your messages ask them to reply with a time."
          >
            <FormInput
              {...web}
              maxLength={300}
              placeholder="https://example.com/book-a-time"
              value={value.bookingLink}
              onChange={bookingLink => change({ bookingLink })}
            />
          </TipField>
          <div className="grid grid-cols-2 gap-4">
            <TipField
              label="Calls start"
              tip="A lead that comes in outside calling hours gets its first call at the next start."
            >
              <HourSelect
                from={5}
                to={15}
                value={value.startHour}
                onChange={startHour => change({ startHour })}
              />
            </TipField>
            <TipField label="Calls stop">
              <HourSelect
                from={14}
                to={24}
                value={value.stopHour}
                onChange={stopHour => change({ stopHour })}
              />
            </TipField>
          </div>
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}
