/*
 * Lets somebody choose who takes over one item from a person who is leaving. A button opens a
 * modal whose question names the leaver and whose description depends on the item. The form inside
 * loads the ids of those who may take it, offers just those people and sends the choice to the
 * server. The checklist that comes back goes up through `onPassed`, so the caller can show the new
 * state.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LeavingChecklist } from '../../../model/people/leaving'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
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
        desc={whatFollows(item, first)}
      >
        <PassOnForm person={person} item={item} onPassed={onPassed} onClose={close} />
      </FormModal>
    </>
  )
}

/**
 * Item keys without an entry fall back to "New lead", just as `whatFollows` falls back to its
 * sentence about leading. A new kind of item needs words in both places, or it reads as something
 * to lead.
 */
const LABELS: Record<string, string> = {
  team: 'New manager',
  'hiring.jobs': 'New hiring manager',
  'hiring.interviews': 'New interviewer',
}

function whatFollows(item: string, first: string) {
  if (item === 'team') return `Everybody who reports to ${first} reports to them from today on.`
  if (item === 'hiring.jobs') return `They decide on those who applied for the jobs that ${first} hires for.`
  if (item === 'hiring.interviews') return `They meet the applicants in place of ${first}, and are told when.`
  return `They lead what ${first} leads now.`
}

function PassOnForm({ person, item, onPassed, onClose }: Omit<PassOnProps, 'first'> & { onClose(): void }) {
  const { boot, reload } = usePeople()
  const takers = useLoaded(() => rpc('people.offboard.takers', person, item), [person, item], { live: false })
  // While there is no data the set is empty, so the picker offers nobody rather than everybody on
  // the team.
  const able = new Set(takers.data)
  const [successor, setSuccessor] = useState('')
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('people.offboard.pass', person, item, successor),
      checklist => {
        onPassed(checklist)
        // Not awaited, so the toast and the closing of the dialog don't wait for the people data
        // to load again.
        void reload()
        toast.success('Handed over')
        onClose()
      },
    )
  return (
    <DialogForm {...saving} label="Hand over" disabled={!successor} onSave={save} onClose={onClose}>
      <Field label={LABELS[item] ?? 'New lead'} error={takers.error}>
        <PersonField
          people={boot.team.filter(({ id }) => able.has(id))}
          value={successor}
          onChange={setSuccessor}
        />
      </Field>
    </DialogForm>
  )
}
