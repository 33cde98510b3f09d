/*
 * Shows one purchase or sale with its proofs, its problems and the details that can be edited.
 * detailsOf turns the record into a draft, the fields change that draft through one merging
 * function, and saving sends it whole along with the revision it was read at. A record added by
 * hand can also be voided from here, in a dialog that asks for the reason. Saving and voiding end
 * the same way: a message, the sheet closes and the page reads the book again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { registerOf, type VatProfile, type VatRecord } from '../../../model/money/vat'
import { formatMoney } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Hint, SectionLabel } from '../kit/section-label'
import { PanelForm } from '../overlays/panel-form'
import { type EditedDetails, VatDetailsFields } from './vat-details-fields'
import { editedLine, VatLineEditor } from './vat-line-editor'
import { type OpensProofs, VatProofChips } from './vat-proof-chips'
import { VoidPurchase } from './void-purchase'

/**
 * Kind and filed are facts of the month, not of the record. Kind sets whether the line editor
 * works with goods and which register the void dialog names; filed just adds a warning to that
 * dialog.
 */
interface VatRecordSheetProps extends OpensProofs {
  record: VatRecord
  /** what the company did in its month */
  kind: VatProfile['kind']
  /** this month's return went out already */
  filed: boolean
  onClose(): void
  onSaved(): void
}

/** One purchase or sale, with what the register still needs of it. */
export function VatRecordSheet({ record, kind, filed, onClose, onSaved, ...proofs }: VatRecordSheetProps) {
  // The source changes what is shown: a record from the books is titled like "Purchase · entry
  // 12", while one added by hand has no entry number and is the sort that gets the void button.
  const { id, side, source, journal_no, value_p, vat_p, flags, missing, credit } = record
  // Filled once, when the sheet mounts, so a new record prop doesn't wipe out edits. The revision
  // below is held from the same moment: if it followed the prop, old details could go out under a
  // newer revision.
  const [details, setDetails] = useState(() => detailsOf(record))
  // the page reads anew behind it
  const [rev] = useState(record.rev)
  // Merges into the latest draft, so the details, the lines and the remarks can each report their
  // own part without knowing of the others.
  const change = (part: Partial<EditedDetails>) => setDetails(now => ({ ...now, ...part }))
  // Closing the void dialog without voiding leaves the sheet open with its unsaved edits.
  const [isVoiding, setVoiding] = useState(false)
  const saving = useSaving()
  const isPurchase = side === 'purchase'
  const them = isPurchase ? 'supplier' : 'buyer'
  // Both saving and voiding finish here. The sheet goes first, and then the page reloads behind
  // it.
  const done = (message: string) => {
    toast.success(message)
    onClose()
    onSaved()
  }
  return (
    <PanelForm
      title={`${isPurchase ? 'Purchase' : 'Sale'}${source === 'manual' ? '' : ` · entry ${journal_no}`}`}
      desc={`${formatMoney(value_p, { decimals: 2 })} and VAT ${formatMoney(vat_p, { decimals: 2 })}${source === 'manual' ? '' : ' in the books'}`}
      {...saving}
      disabled={false}
      label="Save"
      busyLabel="Saving…"
      onSave={() =>
        saving.save(
          () => rpc('acc.vat.doc.save', id, details, rev),
          () => done('Saved.'),
        )
      }
      onClose={onClose}
    >
      <div className="grid grid-cols-1 gap-4 pt-4">
        {record.proofs.length > 0 && (
          <section>
            <SectionLabel>Proof</SectionLabel>
            <VatProofChips proofs={record.proofs} {...proofs} />
          </section>
        )}
        {flags.map(flag => (
          <NoteBox key={flag} tone="bad">
            {flag}
          </NoteBox>
        ))}
        {record.big && (
          <Hint>
            Above Tk 2 lakh with VAT, so it also goes on Mushak-6.10. That form needs the {them}'s name,
            address and BIN (or NID).
          </Hint>
        )}
        {missing.length > 0 && (
          <NoteBox>
            <p className="font-medium">Still needed for the register</p>
            <ul className="list-disc pl-5">
              {missing.map(name => (
                <li key={name}>{name}</li>
              ))}
            </ul>
          </NoteBox>
        )}
        <VatDetailsFields details={details} onChange={change} side={side} />
        <section>
          <SectionLabel>{isPurchase ? 'What was bought' : 'What was sold'}</SectionLabel>
          <VatLineEditor
            lines={details.lines}
            onChange={lines => change({ lines })}
            goods={kind !== 'service'}
          />
        </section>
        {credit.length > 0 && <InputCredit credit={credit} />}
        <Field label="Remarks">
          <FormTextArea value={details.note} maxLength={1000} rows={2} onChange={note => change({ note })} />
        </Field>
        <Hint>
          What you set here is kept when the books are read again; the {them}'s address and BIN are remembered
          for next time.
        </Hint>
        {source === 'manual' && (
          <Button variant="outline" className="justify-self-start" onClick={() => setVoiding(true)}>
            Void this {isPurchase ? 'purchase' : 'record'}
          </Button>
        )}
      </div>
      <VoidPurchase
        open={isVoiding}
        record={record}
        register={registerOf(kind, side)}
        filed={filed}
        onClose={() => setVoiding(false)}
        onVoided={() =>
          done("Voided. It's out of the registers and the input credit; the record is kept, marked void.")
        }
      />
    </PanelForm>
  )
}

/**
 * Each condition has a mark and a word besides its colour, so it can be read without telling the
 * colours apart.
 */
const InputCredit = ({ credit }: Pick<VatRecord, 'credit'>) => (
  <section>
    <SectionLabel>Input credit</SectionLabel>
    <ul className="grid gap-1 text-sm">
      {credit.map(({ key, label, ok }) => (
        <li key={key} className={ok ? 'text-good' : 'text-bad'}>
          {ok ? '✓ Met' : '✗ Missing'}: {label}
        </li>
      ))}
    </ul>
  </section>
)

/**
 * Picks what may be edited, so flags, proofs and the other facts of the record aren't sent back on
 * saving. A record without lines starts with one that carries its whole amount: with value_p
 * 100000 and vat_p 15000, the draft has a single line with those two amounts.
 */
function detailsOf({ value_p, vat_p, lines, ...record }: VatRecord): EditedDetails {
  const { number, issued_on, cp_name, cp_address, cp_bin, cp_nid, note } = record
  return {
    ...{ number, issued_on, cp_name, cp_address, cp_bin, cp_nid, note },
    lines: lines.length ? lines.map(editedLine) : [editedLine({ value_p, vat_p })],
  }
}
