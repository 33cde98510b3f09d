/*
 * Creates a goal or edits one in a dialog. The form turns the goal into plain fields, with numbers
 * as texts, and turns them back only when saving. A new goal is sent whole, an existing one with
 * its id and the differences from what the form opened with. People who can't manage goals get the
 * same form with all but the current number locked.
 */
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Goal, GoalStatus } from '../../../model/projects/project'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY, Input, TextArea } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'
import { Tabs } from '../../ui/tabs'
import { changedFields } from '../lib/changed-fields'
import { numberIn, numberText } from './goal-words'
import { NamedControl } from './named-control'
import { PersonChoice } from './person-choice'
import { useFormSave } from './use-form-save'

interface GoalEditorProps {
  boot: ProjectsBoot
  /** none for a new one */
  goal: Goal | undefined
  open: boolean
  /**
   * Runs on cancelling too, whereas onDone follows a save only.
   */
  onClose(): void
  onDone(): void
  /** for whoever may remove it */
  onRemove: (() => void) | undefined
}

export const GoalEditor = (props: GoalEditorProps) => (
  <FormModal
    open={props.open}
    wide
    title={props.goal ? 'Goal' : 'New goal'}
    desc="Specific and by a date works best: “Reach 100 paying customers by 31 December”."
    onClose={props.onClose}
  >
    <GoalForm {...props} />
  </FormModal>
)

/**
 * Counted after trimming, so spaces alone never enable the save button.
 */
const SHORTEST_NAME = 2
const STATUSES: Record<GoalStatus, string> = { active: 'Active', done: 'Done', dropped: 'Dropped' }

function GoalForm({ boot: { me }, boot, goal, onClose, onDone, onRemove }: GoalEditorProps) {
  // What the form started from, kept for as long as it is mounted. A goal that arrives newer in
  // the props changes neither this nor the fields, so saving compares with what the person saw on
  // opening.
  const [opened] = useState(() => fieldsOf(goal, me.id))
  const [fields, setFields] = useState(opened)
  // Merges into the latest fields rather than those of this render, so two changes in a row don't
  // undo each other.
  const set = (change: Partial<GoalFields>) => setFields(now => ({ ...now, ...change }))
  const { busy, save } = useFormSave()
  // Both sides of the comparison go through toSave, so what counts is the saved value and not its
  // spelling: 5 rewritten as 5.0 is the same number and no change.
  const submit = () =>
    save(
      () =>
        rpc(
          'projects.goal.save',
          goal ? { id: goal.id, ...changedFields(toSave(opened), toSave(fields)) } : toSave(fields),
        ),
      () => {
        // The dialog closes before the caller is told, so it doesn't wait for the reload that
        // follows.
        onClose()
        onDone()
      },
    )
  // whoever doesn't set the goals sees all of one, and says how far it has come
  const disabled = !me.canManageGoals
  // The remaining fields, from, now and to, are read by key in the loop over NUMBERS.
  const { name, about, ownerId, target, measured, metric, status } = fields
  return (
    <DialogForm
      busy={busy}
      error=""
      disabled={name.trim().length < SHORTEST_NAME}
      label={goal ? 'Save' : 'Create goal'}
      aside={
        onRemove && (
          <Button variant="ghost" className="mr-auto text-bad" onClick={onRemove}>
            Remove
          </Button>
        )
      }
      onSave={submit}
      onClose={onClose}
    >
      <Input
        autoFocus
        aria-label="Goal"
        placeholder="The goal"
        maxLength={200}
        disabled={disabled}
        value={name}
        onChange={event => set({ name: event.target.value })}
        className={FORM_ENTRY}
      />
      <TextArea
        rows={2}
        aria-label="Why it matters"
        placeholder="Why it matters (optional)"
        maxLength={2000}
        disabled={disabled}
        value={about}
        onChange={event => set({ about: event.target.value })}
        className="min-h-16"
      />
      <div className="grid gap-4 sm:grid-cols-2">
        <PersonChoice
          boot={boot}
          label="Owner"
          disabled={disabled}
          value={ownerId}
          onChange={ownerId => set({ ownerId })}
        />
        <Field label="By">
          <DateInput disabled={disabled} value={target} onChange={target => set({ target })} />
        </Field>
      </div>
      <NamedControl label="How it's measured">
        <Tabs
          role="radiogroup"
          label="How it's measured"
          disabled={disabled}
          value={measured ? 'number' : 'work'}
          onChange={id => set({ measured: id === 'number' })}
          tabs={[
            { id: 'number', label: 'A number' },
            { id: 'work', label: 'Progress of its projects' },
          ]}
        />
      </NamedControl>
      {measured && (
        <div className="grid grid-cols-2 gap-4 sm:grid-cols-4">
          <Field label="Unit">
            <Input
              placeholder="customers"
              maxLength={60}
              disabled={disabled}
              value={metric}
              onChange={event => set({ metric: event.target.value })}
              className={FORM_ENTRY}
            />
          </Field>
          {NUMBERS.map(([field, label]) => (
            <Field key={field} label={label}>
              <Input
                inputMode="decimal"
                autoComplete="off"
                disabled={disabled && field !== 'now'}
                value={fields[field]}
                onChange={event => set({ [field]: numberText(event.target.value) })}
                className={`num ${FORM_ENTRY}`}
              />
            </Field>
          ))}
        </div>
      )}
      {goal && !disabled && (
        <Field label="Status">
          <NativeSelect value={status} onChange={status => set({ status: status as GoalStatus })}>
            {Object.entries(STATUSES).map(([value, label]) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </NativeSelect>
        </Field>
      )}
    </DialogForm>
  )
}

/**
 * The number fields in the order shown. The const assertion keeps each key a literal, which lets
 * the form index its fields by it and lets it leave now open to people for whom the rest is
 * locked. Reading this above its declaration works because the form renders only after the module
 * has loaded.
 */
const NUMBERS = [
  ['from', 'Started at'],
  ['now', 'Now'],
  ['to', 'Target'],
] as const

/**
 * Derived from fieldsOf, so a field added there becomes part of the form's state and reaches
 * toSave through its rest fields.
 */
type GoalFields = ReturnType<typeof fieldsOf>

/** Numbers are texts while somebody writes them. */
function fieldsOf(goal: Goal | undefined, me: string) {
  // A number of 0 becomes the text 0, while null and undefined become an empty field. Below, a
  // goal without an owner falls to the person opening the form, and a new goal starts out active
  // and measured by a number.
  const textOf = (number: number | null | undefined) => String(number ?? '')
  return {
    name: goal?.name ?? '',
    about: goal?.about ?? '',
    ownerId: goal?.ownerId || me,
    target: goal?.target ?? '',
    status: goal?.status ?? 'active',
    measured: goal?.measured ?? true,
    metric: goal?.metric ?? '',
    from: textOf(goal?.from),
    now: textOf(goal?.now),
    to: textOf(goal?.to),
  }
}

/** How it's measured follows from what is saved: without a unit and numbers its projects count. */
function toSave({ measured, metric, from, now, to, ...fields }: GoalFields) {
  // Switching to the projects' progress clears unit and numbers only in what is sent. The typed
  // texts stay in the form's state, so switching back before saving brings them up again. A text
  // such as a lone minus sign is sent as null.
  return measured
    ? { ...fields, metric, from: numberIn(from), now: numberIn(now), to: numberIn(to) }
    : { ...fields, metric: '', from: null, now: null, to: null }
}
