/*
 * A modal form adds, edits or removes a bank account that the company already has. Accounts are
 * saved as one list within the settings, so saving sends all the other accounts plus the draft,
 * and removing sends the others alone. Signatories who aren't in the book yet go through the
 * person sheet first. After saving or removing, the book is read again and the sheet closes.
 */
import { useState } from 'react'
import type { BookBankAccount } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { BookPeopleChips } from '../book/book-people-chips'
import { DateField } from '../book/date-field'
import { useOfferedColleagues } from '../book/directory'
import { useAddPerson } from '../book/use-add-person'
import { useBook } from '../use-book'

interface BankAccountSheetProps {
  /** empty for a new one */
  account: Partial<BookBankAccount>
  open: boolean
  onClose(): void
}

/**
 * The id decides the title here and, in the form, whether Remove is offered.
 */
export const BankAccountSheet = ({ account, open, onClose }: BankAccountSheetProps) => (
  <FormModal
    wide
    open={open}
    onClose={onClose}
    title={account.id ? 'Bank account' : 'Add a bank account'}
    desc="An account that already exists. New accounts are opened by decision."
  >
    <BankAccountForm account={account} onClose={onClose} />
  </FormModal>
)

/**
 * Has a value for each field, so the inputs are controlled even for a new account. An existing
 * account is spread over it and keeps its own values.
 */
const NEW_ACCOUNT: BookBankAccount = {
  id: '',
  bank: '',
  branch: '',
  type: 'current',
  account: '',
  signatories: [],
  mode: 'Jointly by any two of them',
  since: '',
  closed: '',
}

function BankAccountForm({ account, onClose }: Omit<BankAccountSheetProps, 'open'>) {
  const { view, reload, putPerson } = useBook()
  const [draft, setDraft] = useState({ ...NEW_ACCOUNT, ...account })
  // `putPerson` shows the new person in the book at once, so their chip has a name before any
  // reload.
  const { addPerson, personSheet } = useAddPerson(putPerson)
  // Empty when there are more than twelve, and then the hint about dashed names goes too.
  const colleagues = useOfferedColleagues(view.b.people)
  const { ask, dialog } = useConfirmDelete()
  const saving = useSaving()
  // Works on the latest draft and not on that of the render, so an edit made through an older
  // callback doesn't undo newer ones.
  const change = (part: Partial<BookBankAccount>) => setDraft(was => ({ ...was, ...part }))
  // Limited to the plain text fields; dates and signatories have controls of their own.
  const entry = (key: 'bank' | 'branch' | 'type' | 'account' | 'mode') => ({
    value: draft[key],
    onChange: (text: string) => change({ [key]: text }),
  })
  // The base for both requests. With accounts a, b and c, editing b sends a, c, b, so the edited
  // one moves to the end; removing b sends a, c. Leaving the others out would drop them from the
  // list.
  const others = view.s.banks.filter(({ id }) => id !== draft.id)
  // Shared by saving and removing. The reload isn't awaited, so the sheet closes without waiting
  // for the fresh book.
  const finish = () => {
    void reload()
    onClose()
  }
  const askToRemove = () =>
    ask({
      title: `Remove ${draft.bank || 'this account'}?`,
      body: 'Only for an account added here by mistake. An account the company really had is kept: give it a Closed on date instead, so later decisions still find it.',
      action: 'Remove the account',
      // Sends the list without this account. Edits in the draft play no part in a removal.
      run: () => rpc('cosec.settings.save', { banks: others }),
      onDone: finish,
    })
  // Saving needs a bank name that isn't blank. A person added from the chips is appended to the
  // signatories as they stand when that person is saved, not when the sheet was opened.
  return (
    <>
      <DialogForm
        {...saving}
        disabled={!draft.bank.trim()}
        aside={
          account.id && (
            <Button variant="ghost" className="mr-auto text-bad" onClick={askToRemove}>
              Remove
            </Button>
          )
        }
        onSave={() => saving.save(() => rpc('cosec.settings.save', { banks: [...others, draft] }), finish)}
        onClose={onClose}
      >
        <div className="grid gap-4 sm:grid-cols-2">
          <Field label="Bank">
            <FormInput {...entry('bank')} placeholder="BRAC Bank PLC" />
          </Field>
          <Field label="Branch">
            <FormInput {...entry('branch')} />
          </Field>
          <Field label="Account">
            <FormInput {...entry('type')} placeholder="current" />
          </Field>
          <Field label="Account number">
            <FormInput {...entry('account')} inputMode="numeric" />
          </Field>
        </div>
        <Field
          label="Signatories"
          hint={
            colleagues.length > 0 &&
            'Dashed: in People › Directory, not yet in the company book. Picking one adds them to the book.'
          }
        >
          <BookPeopleChips
            people={view.b.people}
            candidates={colleagues}
            value={draft.signatories}
            onChange={signatories => change({ signatories })}
            onAdd={colleague =>
              addPerson(id => setDraft(was => ({ ...was, signatories: [...was.signatories, id] })), colleague)
            }
          />
        </Field>
        <Field label="How cheques are signed">
          <FormInput {...entry('mode')} />
        </Field>
        <div className="grid gap-4 sm:grid-cols-2">
          <Field label="Opened on" optional>
            <DateField value={draft.since} onChange={since => change({ since })} />
          </Field>
          <Field label="Closed on" optional>
            <DateField value={draft.closed} onChange={closed => change({ closed })} />
          </Field>
        </div>
      </DialogForm>
      {personSheet}
      {dialog}
    </>
  )
}
