import { useState } from 'react'
import { toast } from 'sonner'
import type { LeavingChecklist } from '../../../model/people/leaving'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { PersonField } from '../../ui/pickers/person-field'
import { usePeople } from '../use-people'

interface PassOnProps {
  /** who leaves */
  person: string
  first: string
  /** the key of what goes to somebody else */
  item: string
  onPassed(checklist: LeavingChecklist): void
}

export function PassOn({ person, first, item, onPassed }: PassOnProps) {
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  return (
    <>
      <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
        Choose
      </Button>
      <FormModal
        open={open}
        onClose={close}
        title={`Who takes over from ${first}?`}
        desc={
          item === 'team'
            ? `Everybody who reports to ${first} reports to them from today on.`
            : `They lead what ${first} leads now.`
        }
      >
        <PassOnForm person={person} item={item} onPassed={onPassed} onClose={close} />
      </FormModal>
    </>
  )
}

function PassOnForm({ person, item, onPassed, onClose }: Omit<PassOnProps, 'first'> & { onClose(): void }) {
  const { boot, reload } = usePeople()
  const [successor, setSuccessor] = useState('')
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('people.offboard.pass', person, item, successor),
      checklist => {
        onPassed(checklist)
        void reload()
        toast.success('Handed over')
        onClose()
      },
    )
  return (
    <DialogForm {...saving} label="Hand over" disabled={!successor} onSave={save} onClose={onClose}>
      <Field label={item === 'team' ? 'New manager' : 'New lead'}>
        <PersonField
          people={boot.team.filter(({ id }) => id !== person)}
          value={successor}
          onChange={setSuccessor}
        />
      </Field>
    </DialogForm>
  )
}
