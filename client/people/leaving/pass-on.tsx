import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { PersonField } from '../../ui/pickers/person-field'
import { usePeople } from '../use-people'

interface HandOverTeamProps {
  /** who leaves */
  person: string
  first: string
}

export function HandOverTeam({ person, first }: HandOverTeamProps) {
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
        desc={`Everybody who reports to ${first} reports to them from today on.`}
      >
        <HandOverForm person={person} onClose={close} />
      </FormModal>
    </>
  )
}

function HandOverForm({ person, onClose }: { person: string; onClose(): void }) {
  const { boot, reload } = usePeople()
  const [manager, setManager] = useState('')
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('people.offboard.team', person, manager),
      () => {
        void reload()
        toast.success('Handed over')
        onClose()
      },
    )
  return (
    <DialogForm {...saving} label="Hand over" disabled={!manager} onSave={save} onClose={onClose}>
      <Field label="New manager">
        <PersonField
          people={boot.team.filter(({ id }) => id !== person)}
          value={manager}
          onChange={setManager}
        />
      </Field>
    </DialogForm>
  )
}
