/*
 * Edits the basics of the share capital in place, each field saving only its own setting once it's
 * left.
 */
import { Section } from '../../ui/layout'
import { SaveNumberOnBlur, SaveOnBlurField } from './save-on-blur-field'
import { useSettings } from './use-settings'

export function CapitalSection() {
  // A cleared number is saved as 0. A cleared class is saved as "Ordinary", also when only spaces
  // were typed, since the text arrives trimmed.
  const { settings, save } = useSettings()
  return (
    <Section title="Capital">
      <div className="grid gap-4 sm:grid-cols-3">
        <SaveNumberOnBlur
          label="Authorised capital (Tk)"
          hint="As in the Memorandum."
          value={settings.authorised}
          onSave={authorised => save({ authorised })}
        />
        <SaveNumberOnBlur
          label="Value of one share (Tk)"
          value={settings.nominal}
          onSave={nominal => save({ nominal })}
        />
        <SaveOnBlurField
          label="Class of shares"
          value={settings.cls}
          onSave={cls => save({ cls: cls || 'Ordinary' })}
        />
      </div>
    </Section>
  )
}
