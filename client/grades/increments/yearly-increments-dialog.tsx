/*
 * Previews a yearly rise for a list of people and sends the ticked ones to the server.
 * `useIncrements` holds the date, the percent, the last plan and the ticks; the dialog draws them,
 * and the list changes the ticks through the same form object. A new date or percent asks for a
 * new plan, and each new plan replaces the ticks. Saving stays disabled while nobody is ticked,
 * the plan is not current or the preview has an error. The answer is then told in toasts, the
 * dialog closes and its owner hears of it.
 */
import { ArrowRight } from 'lucide-react'
import { useId, useState } from 'react'
import { toast } from 'sonner'
import type { IncrementPlan, IncrementRow, IncrementsAnswer } from '../../../model/grades/increments'
import { parsePercent } from '../../../model/grades/typed-amounts'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Checkbox } from '../../ui/checkbox'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { usePreview } from '../../ui/form/use-preview'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { mergeClasses } from '../../ui/merge-classes'
import { NoteBox } from '../../ui/note-box'
import { ListSkeleton } from '../../ui/skeletons'
import { EmptyState } from '../../ui/states'
import { firstOfNextMonth, gradeTaka } from '../parts/amounts'
import { LevelChip } from '../parts/level-chip'

interface YearlyIncrementsDialogProps {
  open: boolean
  onClose(): void
  onDone(): void
}

/** Everybody's yearly rise by their level's rate, approved or proposed in one go. */
export function YearlyIncrementsDialog({ open, onClose, onDone }: YearlyIncrementsDialogProps) {
  // One form object serves the fields, the footer and the list, so the count on the button and the
  // ticked boxes cannot drift apart.
  const form = useIncrements()
  const { plan, error, ticked, approves } = form
  const saving = useSaving()
  const count = ticked.length
  // A row without a `delta` counts as 0: deltas of 2000, null and 1500 make 3500. The footer shows
  // the sum only to someone who may approve, and only above 0.
  const rise = sumOf(ticked, ({ delta }) => delta ?? 0)
  // The callback gets the server's answer: first the toasts, then closing, then `onDone`, where
  // the owner can refresh what it shows.
  const submit = () =>
    saving.save(form.submit, answer => {
      tellOf(answer)
      onClose()
      onDone()
    })
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="lg"
      title="Yearly increments"
      desc={
        approves
          ? "Each person's level rate applied to their basic. Untick anyone to leave out, then approve them all in one go."
          : "Your team, with each level's rate applied. Send them to the People admin in one go."
      }
    >
      <DialogForm
        {...saving}
        disabled={!count || !form.isCurrent}
        label={approves ? `Approve ${count}` : `Send ${count} for approval`}
        aside={
          <p role="status" className="num mr-auto self-center text-compact text-muted">
            {count} picked{approves && rise > 0 && `, ${gradeTaka(rise)} more a month`}
          </p>
        }
        onSave={submit}
        onClose={onClose}
      >
        <div className="grid gap-4 sm:grid-cols-2">
          <Field label="Takes effect" hint="Pay moves on this date.">
            <DateInput value={form.effective} onChange={form.setEffective} />
          </Field>
          <Field label="Same percent for all" hint="Optional. Else each level's rate.">
            <FormInput
              inputMode="decimal"
              value={form.percent}
              onChange={form.setPercent}
              placeholder="Level rate"
            />
          </Field>
        </div>
        {error && <NoteBox tone="bad">{error}</NoteBox>}
        {!plan && !error && <ListSkeleton rows={4} />}
        {plan && !plan.rows.length && (
          <EmptyState compact title="Nobody has a grade yet." body="Set grades on profiles first." />
        )}
        {plan && plan.rows.length > 0 && <PeopleToRaise plan={plan} form={form} />}
      </DialogForm>
    </FormModal>
  )
}

/**
 * The wait handed to `usePreview` while the percent field holds text, so that not every keystroke
 * asks for a plan. With an empty field the wait is 0. A date change waits too as long as a percent
 * stands there.
 */
const TYPING_PAUSE = 350

function useIncrements() {
  // The function itself is passed, not its result, so React calls it for the first render only.
  const [effective, setEffective] = useState(firstOfNextMonth)
  const [percent, setPercent] = useState('')
  // Blank text, spaces included, becomes null, which stands for each level's own rate. This same
  // object is asked for in the preview and sent on submit.
  const asked = { effective, pct: percent.trim() ? parsePercent(percent) : null }
  const { preview, error, isCurrent } = usePreview(
    asked,
    request => rpc('grades.increments.plan', request),
    percent ? TYPING_PAUSE : 0,
  )
  // Kept apart from `preview`, so the last plan and its ticks stay on screen whenever `preview` is
  // empty.
  const [plan, setPlan] = useState<IncrementPlan>()
  const [picked, setPicked] = useState(new Set<string>())
  // each plan begins with its own ticks
  if (preview && preview !== plan) {
    // Setting state during render makes React render again before it draws the children, so a new
    // plan never appears with the old ticks. It settles because `plan` is then the same object as
    // `preview`. Ticks changed by hand are lost here, as the new plan brings its own selection.
    setPlan(preview)
    setPicked(new Set(preview.rows.filter(({ selected }) => selected).map(({ id }) => id)))
  }
  // Taken from the plan's rows and in their order, so an id that the plan does not hold is never
  // counted or sent. Before the first plan this is an empty list.
  const ticked = plan?.rows.filter(({ id }) => picked.has(id)) ?? []
  return {
    plan,
    error,
    isCurrent: isCurrent && !error,
    effective,
    percent,
    ticked,
    approves: plan?.can.approve ?? false,
    // A cleared date goes back to the first of next month, so the request does not carry an empty
    // day.
    setEffective: (day: string) => setEffective(day || firstOfNextMonth()),
    setPercent,
    isPicked: (id: string) => picked.has(id),
    // Replaces the whole set; an empty list unticks everybody.
    pick: (ids: string[]) => setPicked(new Set(ids)),
    toggle(id: string) {
      // A copy, because React compares sets by identity and would not draw a set changed in place.
      const next = new Set(picked)
      // `delete` answers whether the id was there, so one call both tests and unticks. With a and
      // b picked, toggling b leaves a; toggling it again finds nothing to delete and adds b.
      if (!next.delete(id)) next.add(id)
      setPicked(next)
    },
    // Each row goes back with the `seen` that came with it in the plan.
    submit: () =>
      rpc('grades.increments.submit', {
        ...asked,
        rows: ticked.map(({ id, seen }) => ({ personId: id, seen })),
      }),
  }
}

/**
 * At most one success toast: `approved` wins over `pending`, and with both at 0 there is none.
 * Each skipped person gets a separate warning, so 3 approved and 2 skipped make three toasts.
 */
function tellOf({ approved, pending, skipped }: IncrementsAnswer) {
  if (approved) toast.success(`${plural(approved, 'increment')} approved. Each letter is in their Records.`)
  else if (pending) toast.success(`${pending} sent for approval. They're in the People admin's My work.`)
  for (const { name, why } of skipped) toast.warning(`${name}: ${why}`)
}

interface PeopleToRaiseProps {
  plan: IncrementPlan
  form: ReturnType<typeof useIncrements>
}

function PeopleToRaise({ plan: { rows }, form }: PeopleToRaiseProps) {
  const id = useId()
  // Rows with a `skip` reason have a disabled box, so the header's tick counts and picks only the
  // others.
  const open = rows.filter(({ skip }) => !skip)
  const count = form.ticked.length
  // Comparing counts is enough as long as no skipped row is ticked. Of 5 rows with 2 skipped, 3
  // ticks mean everyone, and the next click clears them; 1 tick shows the half state, and a click
  // then picks all 3.
  const hasAll = count === open.length
  return (
    <ul className="overflow-clip rounded-lg border border-line">
      {open.length > 0 && (
        <li className="bg-surface px-3 py-2.5">
          <label htmlFor={`${id}-all`} className="flex items-center gap-3 text-compact">
            <Checkbox
              id={`${id}-all`}
              aria-label="Tick everyone"
              checked={hasAll || (count > 0 && 'indeterminate')}
              onCheckedChange={() => form.pick(hasAll ? [] : open.map(({ id }) => id))}
            />
            {hasAll ? 'Everyone ticked' : 'Tick all'}
          </label>
        </li>
      )}
      {rows.map(row => (
        <PersonToRaise
          key={row.id}
          row={row}
          showsPay={form.approves}
          isPicked={form.isPicked(row.id)}
          onToggle={() => form.toggle(row.id)}
        />
      ))}
    </ul>
  )
}

interface PersonToRaiseProps {
  row: IncrementRow
  /**
   * Follows the right to approve: someone who can only send for approval sees the percent but no
   * amounts.
   */
  showsPay: boolean
  isPicked: boolean
  onToggle(): void
}

/**
 * The second line shows the `skip` reason first, else the note, else the title with its rate; a
 * null rate is left out, while 0 is still written. A skipped row has no figures at all. Without a
 * `pctUp`, or with 0, the badge reads "Raise" instead of a percent.
 */
function PersonToRaise({ row, showsPay, isPicked, onToggle }: PersonToRaiseProps) {
  const { name, level, title, rate, note, skip, from, to, inBand, pctUp } = row
  // Ties the label to the box, so that a click anywhere on the row toggles it.
  const box = useId()
  return (
    <li className="border-line border-t px-3 py-2.5 first:border-t-0">
      <label htmlFor={box} className={mergeClasses('flex items-center gap-3', skip && 'opacity-60')}>
        <Checkbox
          id={box}
          aria-label={`Give ${name} an increment`}
          checked={isPicked}
          disabled={Boolean(skip)}
          onCheckedChange={onToggle}
        />
        <LevelChip code={level} size="sm" />
        <span className="min-w-0 grow">
          <span className="block truncate font-medium text-sm">{name}</span>
          <span className="block truncate text-compact text-muted">
            {skip || note || `${title}${rate === null ? '' : `, ${rate} percent of basic`}`}
          </span>
        </span>
        {!skip && (
          <span className="num flex shrink-0 items-center gap-3 text-sm max-sm:flex-col-reverse max-sm:items-end max-sm:gap-0.5">
            {showsPay && to.gross !== null && (
              <span className="flex items-center gap-2">
                {from.gross !== null && (
                  <span className="flex items-center gap-2 text-muted max-sm:hidden">
                    {gradeTaka(from.gross)}
                    <ArrowRight aria-label="to" className="size-3.5 text-faint" />
                  </span>
                )}
                <b className="font-semibold">{gradeTaka(to.gross)}</b>
              </span>
            )}
            <span title={inBand ? 'Within band' : 'Outside the band'}>
              <Badge tone={inBand ? 'good' : 'warn'}>{pctUp ? `+${pctUp}%` : 'Raise'}</Badge>
            </span>
          </span>
        )}
      </label>
    </li>
  )
}
