/*
 * Asks for a name and a starting point, saves a new journey and hands its id to the page that
 * opened the dialog. The starting point is either nothing or the data of a journey already loaded,
 * so no further request is needed to copy one. The form keeps its own state and leaves navigation
 * to the parent.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import type { Journey } from '../../../model/journeys/journey'
import { journeySummary } from '../../../model/journeys/step-words'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { LONGEST_NAME } from '../journey-steps'

interface NewJourneyDialogProps {
  open: boolean
  journeys: Journey[]
  onClose(): void
  /**
   * Called with the saved journey's id, after the dialog has been asked to close.
   */
  onMade(id: string): void
}

export const NewJourneyDialog = ({ open, ...form }: NewJourneyDialogProps) => (
  <FormModal
    open={open}
    onClose={form.onClose}
    title="New journey"
    desc="It reaches nobody until you give it to a job, or start it for someone."
  >
    <NewJourneyForm {...form} />
  </FormModal>
)

function NewJourneyForm({ journeys, onClose, onMade }: Omit<NewJourneyDialogProps, 'open'>) {
  const [name, setName] = useState('')
  // Holds the id of the journey to copy; while it is blank the Empty card is the one that's on.
  const [start, setStart] = useState('')
  const { save, ...saving } = useSaving()
  const labelId = useId()
  // Builds the request at the moment of saving, from the latest name and choice. If the chosen id
  // isn't among `journeys`, the search finds nothing and the journey starts empty. The empty start
  // sends no stages, only empty tasks and roles. The name is trimmed here and in the `disabled`
  // test alike, so a name of spaces can't be sent.
  const make = () => {
    const data = journeys.find(({ id }) => id === start)?.data ?? { tasks: [], roles: [] }
    return rpc('onb.template.save', { name: name.trim(), data })
  }
  return (
    <DialogForm
      {...saving}
      label="Make journey"
      disabled={!name.trim()}
      onClose={onClose}
      onSave={() =>
        save(make, ({ saved }) => {
          // Runs only with a server answer in hand, since the new id comes from it. Closing comes
          // before `onMade`, which may move to another page.
          toast.success('Journey made. Add its steps, then give it to a job.')
          onClose()
          onMade(saved)
        })
      }
    >
      <Field label="Name">
        <FormInput
          value={name}
          onChange={setName}
          maxLength={LONGEST_NAME}
          placeholder="Sales executive onboarding"
        />
      </Field>
      <div className="grid gap-2" role="radiogroup" aria-labelledby={labelId}>
        <p id={labelId} className="font-medium text-compact">
          Start from
        </p>
        <RadioCard
          on={!start}
          onClick={() => setStart('')}
          title="Empty"
          desc="The standard stages, no steps yet"
        />
        {journeys
          .filter(({ archived }) => !archived)
          .map(({ id, name, data }) => (
            <RadioCard
              key={id}
              on={start === id}
              onClick={() => setStart(id)}
              title={`A copy of ${name}`}
              desc={journeySummary(data)}
            />
          ))}
      </div>
    </DialogForm>
  )
}
