/*
 * Edits one kind of leave in a modal, for a new one as well as an existing one. The form copies
 * the type it is given into a draft, and its controls write to that draft through one merging
 * setter, so nothing is stored until the form is saved. Removing goes its own way, through a
 * confirm step and a toast that offers an undo. Saving and removing both end in onSaved, which
 * leaves it to the caller to close the editor and load the list again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LeaveRule, LeaveType } from '../../../model/time/leave'
import { PALETTE_NAMES } from '../../core/palette'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { ColorDot } from '../../ui/color-dot'
import { DialogForm } from '../../ui/form/dialog-form'
import { errorMessage } from '../../ui/form/error-message'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { SettingSwitchRow } from '../../ui/form/setting-row'
import { useSaving } from '../../ui/form/use-saving'
import { NumberStepper } from '../../ui/inputs/number-inputs'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useLingering } from '../../ui/use-lingering'

/**
 * The id is optional because a new kind has none yet. The type leaves out code, as the form has no
 * field for it, but a card hands over its whole LeaveType, so at run time code can still be in the
 * draft and go along with a save.
 */
export type EditedType = Omit<LeaveType, 'id' | 'code'> & { id?: string }

interface LeaveTypeEditorProps {
  /** none keeps it closed; without an id it is a new one */
  type?: EditedType
  onClose(): void
  /**
   * Called after a save and after a removal. The form doesn't close itself in either case, so the
   * caller has to do that here.
   */
  onSaved(): void
}

/**
 * Keyed by LeaveRule, so a rule added to the model doesn't compile until it has its texts here.
 * The order of the entries is the order of the radio cards.
 */
const RULES: Record<LeaveRule, { title: string; line: string }> = {
  yearly: { title: 'Every year', line: 'A fixed number of days each year. Joiners get their share.' },
  earned: { title: 'Earned by working', line: 'Builds up with days worked, like earned leave.' },
  per_request: { title: "Each time it's needed", line: 'Up to a number of days each time, like maternity.' },
  none: { title: 'No limit', line: 'No balance. Usually unpaid leave.' },
}

/**
 * The const assertion keeps the first entry of each row as a literal key, so draft[key] is known
 * to be one of the draft's own switches. The active switch isn't in this list because it is drawn
 * for existing kinds only.
 */
const SWITCHES = [
  ['paid', 'Paid', 'Unpaid days come off the salary sheet.'],
  ['halfDay', 'Half days allowed', 'Morning or afternoon on a single day.'],
  ['needsDoc', 'Needs a document', "For example a doctor's note. Asked for when they apply."],
  [
    'autoApprove',
    'Approve automatically',
    "If they have the days, it's approved at once. Managers still see it.",
  ],
] as const

export function LeaveTypeEditor({ type, onClose, onSaved }: LeaveTypeEditorProps) {
  // Whether the modal is open follows type itself, while the title and the form read this
  // lingering value, as type is already undefined when the dialog closes. The form is keyed by id,
  // or "new", so another kind gets a fresh form instead of the draft of the one before.
  const shown = useLingering(type)
  return (
    <FormModal
      open={Boolean(type)}
      onClose={onClose}
      size="lg"
      title={shown?.id ? shown.name : 'New kind of leave'}
    >
      {shown && <TypeForm key={shown.id ?? 'new'} type={shown} onClose={onClose} onSaved={onSaved} />}
    </FormModal>
  )
}

function TypeForm({ type, onClose, onSaved }: Required<LeaveTypeEditorProps>) {
  // Takes the type as it is at mount. A later change of the prop doesn't touch the draft; the key
  // set by LeaveTypeEditor is what starts a new one.
  const [draft, setDraft] = useState(type)
  // Merges into the latest draft, not the one of this render, so two changes made in a row both
  // count.
  const set = (change: Partial<EditedType>) => setDraft(before => ({ ...before, ...change }))
  const saving = useSaving()
  const { ask, dialog } = useConfirmDelete()
  const { id, name, color, rule } = draft

  // The undo of a removal. It has type from its closure, so it still works from the toast when the
  // dialog is gone, and it catches its own errors because the toast's click doesn't wait for it.
  const bringBack = async () => {
    try {
      // Sends the type as the form received it, not the draft, so unsaved edits don't come back
      // with it. The id is cleared because that entry has been removed; the kind is added again
      // under its old name, which is what the confirm text ties people's days to.
      await rpc('time.types.save', { ...type, id: undefined })
      toast.success(`${type.name} is back, with everyone's days.`)
    } catch (error) {
      toast.error(errorMessage(error))
    }
  }
  // The question uses the name in the draft, and a general wording when that is blank.
  const remove = () =>
    ask({
      title: `Remove ${name.trim() || 'this kind of leave'}?`,
      body: "Nobody can ask for it any more, and it leaves everyone's balances.",
      kept: 'Old requests keep their record. If you add a kind of that name again, everyone has their days back.',
      action: 'Remove',
      // The cast holds because the Remove button is drawn only when the draft has an id.
      run: () => rpc('time.types.remove', id as string),
      onDone() {
        toast.success('Removed. Old requests keep their record.', {
          action: { label: 'Undo', onClick: () => void bringBack() },
        })
        // Calls onSaved and not onClose, so the list is loaded again without the removed kind.
        onSaved()
      },
    })
  // Sends the whole draft, with its id if there is one, so the same call serves for adding and for
  // changing.
  const save = () =>
    saving.save(
      () => rpc('time.types.save', draft),
      () => {
        toast.success('Saved.')
        onSaved()
      },
    )

  // The form is disabled while the name is blank or just spaces. Remove and the Offered switch
  // need an id: a new kind has nothing to remove, and it starts as active from the template.
  return (
    <DialogForm
      {...saving}
      disabled={!name.trim()}
      aside={
        id && (
          <Button variant="ghost" className="text-bad sm:mr-auto" disabled={saving.busy} onClick={remove}>
            Remove…
          </Button>
        )
      }
      onSave={save}
      onClose={onClose}
    >
      <div className="grid gap-4 sm:grid-cols-[1fr_auto]">
        <Field label="Name">
          <FormInput
            value={name}
            onChange={value => set({ name: value })}
            maxLength={40}
            placeholder="Study leave"
          />
        </Field>
        <fieldset>
          <legend className="mb-1.5 font-medium text-compact">Colour</legend>
          <div className="flex h-10 items-center gap-1">
            {PALETTE_NAMES.map(one => (
              <label
                key={one}
                title={one}
                className={mergeClasses(
                  'grid size-9 cursor-pointer place-items-center rounded-md has-focus-visible:outline-2 has-focus-visible:outline-violet',
                  one === color && 'bg-surface ring-1 ring-line-strong',
                )}
              >
                <input
                  type="radio"
                  name="leave-colour"
                  aria-label={one}
                  className="sr-only"
                  checked={one === color}
                  onChange={() => set({ color: one })}
                />
                <ColorDot color={one} className="size-5 rounded-md" />
              </label>
            ))}
          </div>
        </fieldset>
      </div>
      <fieldset>
        <legend className="mb-1.5 font-medium text-compact">How people get it</legend>
        <div role="radiogroup" aria-label="How people get it" className="grid gap-2 sm:grid-cols-2">
          {Object.entries(RULES).map(([key, { title, line }]) => (
            <RadioCard
              key={key}
              on={rule === key}
              onClick={() => set({ rule: key as LeaveRule })}
              title={title}
              desc={line}
            />
          ))}
        </div>
      </fieldset>
      <RuleNumbers draft={draft} set={set} />
      <Card className="divide-y divide-line">
        {SWITCHES.map(([key, label, desc]) => (
          <SettingSwitchRow
            key={key}
            label={label}
            desc={desc}
            on={draft[key]}
            onChange={on => set({ [key]: on })}
          />
        ))}
        {id && (
          <SettingSwitchRow
            label="Offered"
            desc="Switch off to stop new requests. History stays."
            on={draft.active}
            onChange={active => set({ active })}
          />
        )}
      </Card>
      <p className="flex items-center gap-2 text-compact text-muted">
        <ColorDot color={color} />
        Shows as "{name || 'this leave'}" on balances and calendars.
      </p>
      {dialog}
    </DialogForm>
  )
}

/**
 * Shows just the numbers that the chosen rule uses. For yearly these are days a year, carry and
 * wait; for earned, 1 day for every, carry and wait; for per_request, days each time and wait; for
 * none, the wait alone. A hidden number stays in the draft, so going from yearly to earned and
 * back keeps the amount.
 */
function RuleNumbers({ draft, set }: { draft: EditedType; set(change: Partial<EditedType>): void }) {
  const { rule, amount, perDays, carryMax, minServiceDays } = draft
  // One amount serves two rules: 20 days a year is still 20 when the rule turns to days each time.
  // perDays and minServiceDays are rounded to whole days, while amount and carryMax are taken as
  // the stepper gives them. perDays has a minimum of 1 since it is the number of days worked for
  // one day of leave, and a stored 0 is shown as 18.
  return (
    <div className="grid gap-4 sm:grid-cols-3">
      {(rule === 'yearly' || rule === 'per_request') && (
        <Field
          label={rule === 'yearly' ? 'Days a year' : 'Days each time'}
          hint={rule === 'per_request' && 'Counts calendar days.'}
        >
          <NumberStepper
            label={rule === 'yearly' ? 'Days a year' : 'Days each time'}
            suffix="days"
            max={366}
            value={amount}
            onChange={value => set({ amount: value })}
          />
        </Field>
      )}
      {rule === 'earned' && (
        <Field label="1 day for every" hint="days worked">
          <NumberStepper
            label="1 day for every"
            suffix="days"
            min={1}
            max={365}
            value={perDays || 18}
            onChange={value => set({ perDays: Math.round(value) })}
          />
        </Field>
      )}
      {(rule === 'yearly' || rule === 'earned') && (
        <Field
          label="Carry to next year"
          hint={`Most days. 0 = none.${rule === 'earned' ? ' Labour Act: 40 in factories, 60 in shops and offices.' : ''}`}
        >
          <NumberStepper
            label="Carry to next year"
            suffix="days"
            max={366}
            value={carryMax}
            onChange={value => set({ carryMax: value })}
          />
        </Field>
      )}
      <Field label="Wait after joining" hint="days (0 = from day one)">
        <NumberStepper
          label="Wait after joining"
          suffix="days"
          max={3650}
          value={minServiceDays}
          onChange={value => set({ minServiceDays: Math.round(value) })}
        />
      </Field>
    </div>
  )
}
