/*
 * Shows a form for a new task and sends it to the server. The whole draft sits in one state
 * object, which starts from the task passed in; each field merges its own part into it, and
 * choosing an obligation fills in several parts at once. After a successful save the panel closes
 * and the new task opens.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { mayIn } from '../../../model/compliance/boot'
import type { NewTask } from '../../../model/compliance/methods'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { NativeSelect } from '../../ui/form/native-select'
import { useSaving } from '../../ui/form/use-saving'
import { FORM_ENTRY } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'
import { saved } from '../data/save'
import { useCompliance } from '../data/use-compliance'
import { ADD_TOUR } from '../panel-tours'
import { AreaSelect } from './area-select'
import { OwnerSelect } from './owner-select'
import { PanelForm } from './panel-form'

/** A task of its own, or one that an obligation asks for when something happens. */
export function AddTaskPanel({ task: first, onClose }: { task: NewTask; onClose(): void }) {
  const { boot, nameOf, openTask } = useCompliance()
  const { rules, me } = boot
  // `first` only seeds the draft. A different `task` prop on a later render doesn't replace what
  // has been typed.
  const [task, setTask] = useState(first)
  // Merges into the latest draft and not into the one of this render, so two changes made in a row
  // both survive.
  const change = (next: Partial<NewTask>) => setTask(now => ({ ...now, ...next }))
  const saving = useSaving()

  // The area is always taken from the obligation, title and owner only where they are still empty.
  // With the title "Bonus" typed and no owner chosen, the title stays and the owner becomes that
  // of the obligation. The empty option matches no obligation: it clears the link and leaves the
  // other fields as they are.
  function chooseRule(rid: string) {
    const rule = rules.find(({ id }) => id === rid)
    // what was typed already stays
    if (rule) change({ rid, cat: rule.cat, t: task.t || rule.t, owner: task.owner || rule.owner })
    else change({ rid: '' })
  }
  // The server answers with the id of the new task in `added`, which is what lets the panel open
  // it. Everything in the second function belongs to success and needs that answer.
  const add = () =>
    saving.save(
      () => saved(rpc('legacy:apiKxAddTask', task)),
      ({ added }) => {
        // An empty owner or oneself counts as nobody to tell, and the message then ends after
        // "Task added."
        const isOthers = task.owner && task.owner !== me.id
        toast.success(`Task added.${isOthers ? ` ${firstName(nameOf(task.owner))} has been told.` : ''}`)
        onClose()
        openTask(added, 'ups')
      },
    )
  // Only a title that isn't blank and a due date are required; owner, obligation and description
  // may stay empty. The obligations on offer are those switched on, and also those with 'When it
  // happens', even if they are off, because this form is a way to raise a task for them on the
  // occasion.
  return (
    <PanelForm
      title="Add a task"
      tour={ADD_TOUR}
      {...saving}
      disabled={!task.t.trim() || !task.due}
      label="Add the task"
      busyLabel="Adding…"
      stepTour="add-save"
      onSave={add}
      onClose={onClose}
    >
      <FormRow label="From an obligation (optional)" htmlFor="add-rule" tour="add-from">
        <NativeSelect id="add-rule" value={task.rid} onChange={chooseRule} className={FORM_ENTRY}>
          <option value="">A one-off task</option>
          {rules
            .filter(({ on, rep }) => on || rep === 'When it happens')
            .map(({ id, t, rep }) => (
              <option key={id} value={id}>
                {t}
                {rep === 'When it happens' && ' (when it happens)'}
              </option>
            ))}
        </NativeSelect>
      </FormRow>
      <div data-tour="add-what">
        <FormRow label="Task" htmlFor="add-title">
          <FormInput
            id="add-title"
            maxLength={160}
            placeholder="e.g. Eid-ul-Fitr festival bonus"
            value={task.t}
            onChange={t => change({ t })}
          />
        </FormRow>
        <div className="grid gap-x-4 sm:grid-cols-2">
          <FormRow label="Due" htmlFor="add-due">
            <DateInput id="add-due" value={task.due} onChange={due => change({ due })} />
          </FormRow>
          <FormRow label="Area" htmlFor="add-area">
            <AreaSelect id="add-area" value={task.cat} onChange={cat => change({ cat })} />
          </FormRow>
        </div>
      </div>
      <FormRow
        label="Owner"
        htmlFor="add-owner"
        tour="add-owner"
        info={mayIn(boot, 'assign') && 'They hear of the task at once. Reminders only go to owners.'}
      >
        <OwnerSelect
          id="add-owner"
          nobody="No owner yet"
          value={task.owner}
          onChange={owner => change({ owner })}
        />
      </FormRow>
      <FormRow label="Description" htmlFor="add-details">
        <FormTextArea
          id="add-details"
          placeholder="What needs doing, and what done looks like"
          value={task.details}
          onChange={details => change({ details })}
        />
      </FormRow>
    </PanelForm>
  )
}
