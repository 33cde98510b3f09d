/*
 * Lets the numbers of meetings and resolutions carry on from the paper ones, and keeps the
 * auditor's details. Both halves read and save the same settings, one field at a time. The next
 * number in each hint is read from the book, not worked out here.
 */
import type { BookSettings, NumberedKind } from '../../../model/secretarial/book'
import { ordinal } from '../../../model/secretarial/phrases'
import { Field } from '../../ui/form/field'
import { DateInput } from '../../ui/inputs/date-input'
import { Section } from '../../ui/layout'
import { useBook } from '../use-book'
import { SaveNumberOnBlur, SaveOnBlurField } from './save-on-blur-field'
import { useSettings } from './use-settings'

/** Where the company's older papers ended, so that numbers go on from there. */
export function NumberingSection() {
  const { next } = useBook().view.b
  const { settings, save } = useSettings()
  // Called as a function, not used as a component: a component declared in here would be a new
  // type on each render, and its field would lose the text being typed. The spread keeps the other
  // kinds, so a new AGM number is saved together with the unchanged board, circular and EGM ones.
  const lastNumber = (kind: NumberedKind, label: string, following: string) => (
    <SaveNumberOnBlur
      label={label}
      hint={`Next here: ${following}.`}
      value={settings.lastNo[kind]}
      onSave={number => save({ lastNo: { ...settings.lastNo, [kind]: number } })}
    />
  )
  return (
    <Section title="Numbering and auditor">
      <div className="grid gap-4 sm:grid-cols-2">
        {lastNumber('board', 'Last board meeting no. on paper', ordinal(next.board))}
        {lastNumber('circular', 'Last circular resolution no. on paper', `No. ${next.circular}`)}
        {lastNumber('agm', 'Last AGM no. on paper', ordinal(next.agm))}
        {lastNumber('egm', 'Last EGM no. on paper', ordinal(next.egm))}
        <AuditorFields />
      </div>
    </Section>
  )
}

function AuditorFields() {
  const { co } = useBook().view
  const { settings, save } = useSettings()
  const { auditor } = settings
  // Merges one changed part into the whole auditor, so the address survives a new fee. While no
  // firm is set the field shows `co.auditor`, and editing another part doesn't store that
  // fallback.
  const change = (part: Partial<BookSettings['auditor']>) => save({ auditor: { ...auditor, ...part } })
  return (
    <>
      <SaveOnBlurField label="Auditor" value={auditor.firm || co.auditor} onSave={firm => change({ firm })} />
      <SaveOnBlurField
        label="Auditor's address"
        value={auditor.address}
        onSave={address => change({ address })}
      />
      <SaveOnBlurField label="Auditor's fee (Tk)" value={auditor.fee} onSave={fee => change({ fee })} />
      <Field label="Auditor since">
        <DateInput settled value={auditor.since} onChange={since => change({ since })} />
      </Field>
    </>
  )
}
