/*
 * Loads the settings for what a model may read and shows them as two switches that save as soon as
 * they are flipped. Both switches share one busy flag, so neither can be used while a save runs.
 * After a save the settings are loaded again, so the switches show what the server holds and keep
 * no state of their own. The second switch also needs the first to be on.
 */
import type { BankReadingSettings } from '../../../model/money/bank-reading'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { Section } from '../../ui/layout'
import { NoteBox } from '../../ui/note-box'

/** What a model may read for the books: an owner says so. */
export function ReadingSettingsSection() {
  const { data, reload } = useLoaded(() => rpc('acc.ai.get'), [])
  // Nothing is drawn until the settings are there, so no switch shows a state that may be untrue.
  return data && <Switches settings={data} reload={reload} />
}

function Switches({ settings, reload }: { settings: BankReadingSettings; reload(): Promise<void> }) {
  const { can_set, bank_descriptions, statement_pages, obstacle } = settings
  const { busy, step } = useStep()
  // `finally` reloads after a failed save too, so a refused change leaves the switch at the stored
  // value.
  const set = (save: () => Promise<void>) => step('save', save).finally(reload)
  return (
    <div className="mt-10">
      <Section title={translate('money.bank.ai.title')} tour="rules-ai">
        {obstacle && (
          <NoteBox tone="violet" className="mb-3">
            {obstacle} Until then Vexo suggests from exact matches, your rules and what you did before.
          </NoteBox>
        )}
        <div className="grid gap-3">
          <ToggleRow
            label="Read bank descriptions"
            hint={`${translate('money.bank.ai.body')}${can_set ? '' : ` ${translate('money.bank.ai.ownerOnly')}`}`}
            on={bank_descriptions}
            disabled={!can_set || Boolean(busy)}
            onChange={on => set(() => rpc('acc.ai.set', on))}
          />
          <ToggleRow
            label="Read scanned statements"
            hint="For statements that are photos or scanned PDFs. Vexo sees the page, account number included. Every figure is checked against the statement's balances before anything is saved."
            on={statement_pages}
            disabled={!can_set || !bank_descriptions || Boolean(busy)}
            onChange={on => set(() => rpc('acc.ai.pages', on))}
          />
        </div>
      </Section>
    </div>
  )
}
