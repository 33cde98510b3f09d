/*
 * Takes down the balance a director has agreed to in writing and sends it to
 * `acc.director.assert`. The user gives a direction and a plain amount, and the form joins them
 * into one signed figure: above zero the company owes the director, below zero the director owes
 * the company.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import type { DirectorRow } from '../../../model/money/founder'
import { type Poisha, poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { AmountInput } from '../kit/amount-input'

interface DirectorFigureDialogProps {
  directors: DirectorRow[]
  open: boolean
  onClose(): void
}

export const DirectorFigureDialog = ({ directors, open, onClose }: DirectorFigureDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title={translate('directors.assert')}
    desc="The balance a director has agreed in writing (a signed balance letter, a board schedule or a loan agreement). Money shows it beside the books, with any difference."
  >
    <FigureForm directors={directors} onClose={onClose} />
  </FormModal>
)

/**
 * Saving needs a director, a day and a source that is more than spaces; the source is sent
 * trimmed. The amount is not required.
 */
function FigureForm({ directors, onClose }: Omit<DirectorFigureDialogProps, 'open'>) {
  const [director, setDirector] = useState('')
  // Gives the sign of what is sent. An amount of 150000 poisha goes out as 150000 for 'company'
  // and as -150000 for 'director'.
  const [owes, setOwes] = useState<'company' | 'director'>('company')
  // Starts at today's date from `todayBd`, which is also the latest day the input accepts.
  const [day, setDay] = useState(todayBd())
  // Left undefined, it is sent as 0, meaning that nothing is owed. With 'director' chosen, -1
  // times 0 gives negative zero in JavaScript, and the `|| 0` in the call turns that into a plain
  // 0.
  const [amount, setAmount] = useState<Poisha>()
  const [source, setSource] = useState('')
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      disabled={!director || !day || !source.trim()}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () =>
            rpc('acc.director.assert', {
              ...{ party_id: director, as_of: day, source: source.trim() },
              amount_p: poisha((owes === 'company' ? 1 : -1) * (amount ?? 0) || 0),
            }),
          () => {
            // Runs after a successful save, so the dialog closes once the figure has been
            // accepted.
            toast.success('Saved')
            onClose()
          },
        )
      }
    >
      <Field label="Director">
        <FormSelect
          value={director}
          onChange={setDirector}
          options={directors.map(({ party_id, name }) => [party_id, name])}
        />
      </Field>
      <ChoicePills
        label="Which way"
        items={[
          ['company', 'The company owes them'],
          ['director', 'They owe the company'],
        ]}
        value={owes}
        onChange={setOwes}
      />
      <Field label="On">
        <DateInput value={day} max={todayBd()} onChange={setDay} />
      </Field>
      <Field label="Amount (৳)" hint="Leave it empty when nothing is owed either way.">
        <AmountInput value={amount} onChange={setAmount} />
      </Field>
      <Field label="Where the figure comes from">
        <FormInput
          value={source}
          maxLength={200}
          placeholder="Signed balance confirmation"
          onChange={setSource}
        />
      </Field>
    </DialogForm>
  )
}
