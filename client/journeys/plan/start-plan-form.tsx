/*
 * Lets the reader choose a journey and, if they like, a role, then starts the plan and hands the
 * server's answer to `onStarted`. The choices come from `joiner.journeys`. With none of them, the
 * selection is empty and the button stays disabled.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { EVERYONE_TRACK } from '../../../model/journeys/journey'
import type { JoinerPlan } from '../../../model/journeys/plan'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'

interface StartPlanFormProps {
  pid: string
  joiner: JoinerPlan
  onStarted(joiner: JoinerPlan): void
  label?: string
}

/** Puts somebody on a journey by hand. */
export function StartPlanForm({ pid, joiner, onStarted, label = 'Start their plan' }: StartPlanFormProps) {
  const { journeys = [] } = joiner
  // Worked out for the first render only: the default journey, else the first, else empty. Of
  // journeys a and b with b as the default, b is selected.
  const [templateId, setTemplateId] = useState(
    (journeys.find(({ isDefault }) => isDefault) ?? journeys[0])?.id ?? '',
  )
  const [track, setTrack] = useState('')
  const { busy, step } = useStep()
  const roles = journeys.find(({ id }) => id === templateId)?.roles ?? []
  const start = () =>
    step('start', async () => {
      // An empty role is left out rather than sent as an empty string: journey a without a role
      // goes as `{ templateId: 'a' }`.
      onStarted(await rpc('onb.start', pid, { templateId, ...(track && { track }) }))
      toast.success('Plan started')
    })
  return (
    <div className="grid gap-4">
      <Field label="Journey">
        <FormSelect
          value={templateId}
          onChange={id => {
            setTemplateId(id)
            // Roles belong to a journey, so one picked earlier may not exist in the journey just
            // chosen.
            setTrack('')
          }}
          options={journeys.map(
            ({ id, name, isDefault }) => [id, isDefault ? `${name} (for new joiners)` : name] as const,
          )}
        />
      </Field>
      <Field label="Role" hint="Empty: picked from their job title or People function.">
        <FormSelect
          value={track}
          onChange={setTrack}
          placeholder="Pick automatically"
          options={[[EVERYONE_TRACK, 'Everyone (no role)'], ...roles.map(({ id, t }) => [id, t] as const)]}
        />
      </Field>
      <Button className="justify-self-start" disabled={Boolean(busy) || !templateId} onClick={start}>
        {label}
      </Button>
    </div>
  )
}
