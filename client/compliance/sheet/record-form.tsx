/*
 * Edits the recorded facts of a task: amount, proof link, note and due date, plus name, area and
 * description for tasks without a rule. Typing is held as text in local state, and on every render
 * it is compared with the task to get the smallest change the user's rights allow. That one result
 * both enables the save button and is what gets sent. After a successful save the stored form of
 * each sent field is put back into the inputs. A reminder to the owner shares the same busy state,
 * so the two can't run together.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { latinDigits } from '../../../model/bangla-digits'
import { canEditTask, mayIn } from '../../../model/compliance/boot'
import type { TaskChange } from '../../../model/compliance/methods'
import { type ComplianceTask, isTaskOpen } from '../../../model/compliance/task'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { useTypingSaved } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { useStep } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { useCompliance } from '../data/use-compliance'
import { updateTask } from '../data/use-task-update'
import { Hint } from '../kit/section-label'

/**
 * Everything is text here, the amount too, so that half-typed or unreadable figures can stay in
 * the input.
 */
interface Typed {
  note: string
  proof: string
  amt: string
  due: string
  details: string
  t: string
  cat: string
}

/**
 * A missing amount becomes an empty input while 0 becomes "0", so the two stay apart. The result
 * also serves as the "before" side in changeOf.
 */
const typedOf = ({ amt, ...task }: ComplianceTask): Typed => ({
  ...task,
  amt: amt === undefined ? '' : String(amt),
})

export function RecordForm({ task }: { task: ComplianceTask }) {
  const { boot, nameOf } = useCompliance()
  // Read from the task only on mount; later changes to the task don't reach the inputs unless the
  // parent remounts the form through its key.
  const [typed, setTyped] = useState(() => typedOf(task))
  const set = (field: keyof Typed) => (value: string) => setTyped(now => ({ ...now, [field]: value }))
  const { busy, step } = useStep()
  const typingSaved = useTypingSaved()
  const mayEdit = canEditTask(boot, task)
  const mayMove = mayIn(boot, 'dates')
  // Name, area and description can be changed only on a task without a rule.
  const isOwn = !task.rid && mayEdit
  // An empty object disables saving. "unreadable" leaves the button enabled on purpose, so that a
  // click can say which text isn't an amount.
  const change = changeOf(task, typed, { mayEdit, mayMove, isOwn })
  const owner = nameOf(task.owner)
  // No reminder goes to oneself, to nobody or about a closed task. The button also sits in the row
  // that needs the right to edit or to move dates.
  const mayRemind =
    mayIn(boot, 'notify') && isTaskOpen(task) && task.owner !== '' && task.owner !== boot.me.id

  const save = () =>
    change === 'unreadable'
      ? toast.error(`“${typed.amt}” isn't an amount.`)
      : void step('save', async () => {
          // A failed update stops here: the typing stays in the inputs and isn't reported as
          // saved.
          if (!(await updateTask(task, change, 'Saved.'))) return
          typingSaved()
          const { amt, ...texts } = change
          // Puts the sent values back, so "1,200" becomes "1200" and trimmed text loses its
          // spaces. Otherwise the input would go on differing from the saved task and the save
          // button would stay enabled. An amount cleared to null becomes an empty input, and
          // fields that weren't sent keep what was typed meanwhile.
          setTyped(now => ({ ...now, ...texts, ...(amt !== undefined && { amt: String(amt ?? '') }) }))
        })
  const remind = () =>
    step('remind', async () => {
      const { to } = await rpc('legacy:apiKxRemind', task.id)
      toast.success(`Reminder sent to ${to}.`)
    })
  return (
    <div data-tour="ts-record">
      {!mayEdit && (
        <Hint>
          Read only: only {owner || 'the owner'} or someone with "Update any task" can record details. Post an
          update instead.
        </Hint>
      )}
      {isOwn && (
        <>
          <FormRow label="Name" htmlFor="ts-name">
            <FormInput id="ts-name" maxLength={160} value={typed.t} onChange={set('t')} />
          </FormRow>
          <FormRow label="Area" htmlFor="ts-area">
            <FormSelect
              id="ts-area"
              options={[...new Set([task.cat, ...boot.cats])]}
              value={typed.cat}
              onChange={cat => cat && set('cat')(cat)}
            />
          </FormRow>
          <FormRow label="Description" htmlFor="ts-details">
            <FormTextArea
              id="ts-details"
              placeholder="What this task is, and what done looks like"
              value={typed.details}
              onChange={set('details')}
            />
          </FormRow>
        </>
      )}
      <div className="grid gap-x-4 sm:grid-cols-2">
        <FormRow label="Amount paid (৳)" htmlFor="ts-amt">
          <FormInput
            id="ts-amt"
            inputMode="decimal"
            placeholder="0"
            disabled={!mayEdit}
            value={typed.amt}
            onChange={set('amt')}
          />
        </FormRow>
        <FormRow label="Other link (optional)" htmlFor="ts-proof">
          <FormInput
            id="ts-proof"
            type="url"
            spellCheck={false}
            placeholder="https://…"
            disabled={!mayEdit}
            value={typed.proof}
            onChange={set('proof')}
          />
        </FormRow>
      </div>
      <FormRow label="Pinned note" htmlFor="ts-note">
        <FormTextArea
          id="ts-note"
          placeholder="Reference numbers, acknowledgement IDs, what was filed"
          disabled={!mayEdit}
          value={typed.note}
          onChange={set('note')}
        />
      </FormRow>
      {mayMove && (
        <FormRow label="Move the due date" htmlFor="ts-due">
          <DateInput id="ts-due" value={typed.due} onChange={set('due')} className="max-w-52" />
        </FormRow>
      )}
      {(mayEdit || mayMove) && (
        <div className="mt-4 flex flex-wrap gap-2">
          <Button
            disabled={busy !== '' || (change !== 'unreadable' && !Object.keys(change).length)}
            onClick={save}
          >
            {busy === 'save' ? 'Saving…' : 'Save details'}
          </Button>
          {mayRemind && (
            <Button variant="outline" disabled={busy !== ''} onClick={remind}>
              Remind {firstName(owner)} now
            </Button>
          )}
        </div>
      )}
    </div>
  )
}

interface Rights {
  mayEdit: boolean
  mayMove: boolean
  isOwn: boolean
}

/** Only what differs; what is no amount is never saved as one. */
function changeOf(
  task: ComplianceTask,
  typed: Typed,
  { mayEdit, mayMove, isOwn }: Rights,
): TaskChange | 'unreadable' {
  const before = typedOf(task)
  // Compares text with text: with 1200 stored, typing "1,200" counts as a difference even though
  // it reads as the same amount.
  const differs = (field: keyof Typed) => typed[field] !== before[field]
  const change: TaskChange = {}
  if (mayEdit) {
    if (differs('note')) change.note = typed.note
    // Trimmed before comparing, so spaces typed around an unchanged link don't count as a change.
    if (typed.proof.trim() !== before.proof) change.proof = typed.proof.trim()
    if (differs('amt')) {
      const amount = readAmount(typed.amt)
      // Gives up the entire change, not just the amount, so a save never stores the note while
      // leaving a bad figure behind.
      if (amount === undefined) return 'unreadable'
      change.amt = amount
    }
  }
  // Moving the date needs its own right and not mayEdit. An emptied date counts as no change, so a
  // due date can't be cleared from here.
  if (mayMove && typed.due && differs('due')) change.due = typed.due
  if (isOwn) {
    if (differs('details')) change.details = typed.details
    // A blank name is passed over, so the old one stays.
    if (typed.t.trim() && typed.t.trim() !== before.t) change.t = typed.t.trim()
    if (differs('cat')) change.cat = typed.cat
  }
  return change
}

/** In taka; null for none, nothing for what is no amount. */
function readAmount(typed: string) {
  // Strips commas, spaces and the taka sign after turning digits into Latin ones: "৳ 1,20,000.50"
  // becomes "120000.50" and is read as 120000.5.
  const figure = latinDigits(typed).replaceAll(/[,\s৳]/g, '')
  // Null must stay distinct from undefined: null is sent to clear the amount, while undefined
  // blocks the save.
  if (!figure) return null
  // Takes plain digits with an optional decimal part. "-5", ".5" and "12." all fail, which Number
  // alone would have let through.
  return /^\d+(\.\d+)?$/.test(figure) ? Number(figure) : undefined
}
