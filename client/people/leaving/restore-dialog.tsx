/*
 * Asks for a reason before somebody is brought back, either as a rehire or onto the Directory
 * after being taken off the lists. The `rehire` flag picks the set of words and also goes to the
 * server with the reason, so what the dialog says and what is asked for stay in step. On success a
 * toast names the person by first name, and then the caller's `onDone` runs.
 */
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'

interface RestoreDialogProps {
  open: boolean
  person: { id: string; name: string }
  /** they left and start again; else they were only taken off the lists */
  rehire?: boolean
  onClose(): void
  onDone(): void
}

export function RestoreDialog({ open, person, rehire = false, onClose, onDone }: RestoreDialogProps) {
  const { id, name } = person
  // Both builders must return the same five keys, since the dialog below doesn't know which one
  // was picked.
  const { title, desc, hint, label, done } = (rehire ? rehireWords : bringBackWords)(name)
  return (
    <FormModal open={open} onClose={onClose} title={title} desc={desc}>
      <ReasonForm
        hint={hint}
        label={label}
        run={reason => rpc('people.restore', id, { reason, rehire })}
        onDone={() => {
          toast.success(done)
          onDone()
        }}
        onClose={onClose}
      />
    </FormModal>
  )
}

/**
 * Declared below the component that uses it, which works because it is read during a render, after
 * the whole module has run.
 */
const rehireWords = (name: string) => ({
  title: `Rehire ${name}?`,
  desc: 'Their status goes back to Active, with their history in one record, and Salary is updated. Their sign-in stays off: an owner turns it on in Roles and access when they start.',
  hint: 'For example: rejoining from 1 December.',
  label: 'Rehire',
  done: `${firstName(name)} is back to working here.`,
})

const bringBackWords = (name: string) => ({
  title: `Bring ${name} back to the Directory?`,
  desc: 'They show on the Directory again, as they were. Their sign-in stays off.',
  hint: 'For example: taken off by mistake.',
  label: 'Bring back',
  done: `${firstName(name)} is back on the Directory.`,
})
