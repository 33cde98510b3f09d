/*
 * Lets someone pick people and start an outreach plan for them by hand. PickerForm searches the
 * possible targets, keeps the picked ids across searches and enrolls them in one call. On success
 * it shows what came of it, lets the parent reload and then closes. People already running in the
 * plan are listed but can't be picked.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import type { EnrollResult, OutreachTarget } from '../../../model/outreach/methods'
import type { SeenPlan } from '../../../model/outreach/plan'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { SearchField } from '../../ui/search-field'
import { useSettled } from '../../ui/use-settled'

interface OutreachStartPickerProps {
  plan: SeenPlan
  open: boolean
  onClose(): void
  onStarted(): Promise<void>
}

/** Puts people into a plan by hand. */
export const OutreachStartPicker = ({ open, ...rest }: OutreachStartPickerProps) => (
  <FormModal
    wide
    open={open}
    onClose={rest.onClose}
    title={`Start "${rest.plan.name}"`}
    desc={
      rest.plan.audience === 'leads'
        ? 'Open leads, newest first.'
        : 'Applications waiting for a decision, newest first.'
    }
  >
    <PickerForm {...rest} />
  </FormModal>
)

/**
 * picked holds ids and not targets, because a new search replaces data and the people picked
 * earlier may no longer be in it. The button label counts picked, so it includes those out of
 * sight.
 */
function PickerForm({ plan, onClose, onStarted }: Omit<OutreachStartPickerProps, 'open'>) {
  const [typed, setTyped] = useState('')
  // search follows typed only once typing has settled, and a new search loads the list again.
  // Typing "sal" at a normal pace therefore makes one request and not three.
  const search = useSettled(typed, 200)
  const { data, error, reload } = useLoaded(() => rpc('outreach.targets', plan.id, search), [search], {
    live: false,
  })
  // they stay picked while somebody looks for others
  const [picked, setPicked] = useState<string[]>([])
  const starting = useSaving()
  // flatMap filters and maps in one go: a running target gives an empty array, which vanishes, and
  // the others give their id. Before the first load this is an empty list, which disables "Select
  // all". It covers the list now shown, not all people there are.
  const free = data?.flatMap(({ id, running }) => (running ? [] : id)) ?? []

  // The steps run in order: enroll, tell, reload, close. If enrolling fails, the rest of the
  // callback is skipped, so no success is announced. The form is disabled while nobody is picked,
  // so an empty list isn't sent from there.
  const start = () =>
    starting.save(async () => {
      // The message is made from the service's answer and not from picked, since some of the
      // people may be skipped.
      toast.success(startedText(await rpc('outreach.enroll', plan.id, picked)))
      await onStarted()
    }, onClose)
  return (
    <DialogForm
      busy={starting.busy}
      error={starting.error}
      disabled={!picked.length}
      label={
        picked.length ? `Start for ${plural(picked.length, 'person', 'people')}` : 'Pick people to start'
      }
      busyLabel="Starting…"
      onSave={start}
      onClose={onClose}
    >
      <div className="flex items-center gap-2">
        <SearchField label="Search by name" className="grow" value={typed} onChange={setTyped} />
        <Button
          variant="outline"
          className="max-sm:h-11"
          disabled={!free.length}
          onClick={() => setPicked(free)}
        >
          Select all {free.length}
        </Button>
      </div>
      {error || !data ? (
        <NotLoaded compact rows={4} title="The list didn't load" error={error} retry={reload} />
      ) : data.length ? (
        <ul className="quiet-scroll max-h-[55dvh] divide-y divide-line overflow-y-auto rounded-md border border-line">
          {data.map(target => (
            <TargetRow
              key={target.id}
              target={target}
              isPicked={picked.includes(target.id)}
              onToggle={() => setPicked(now => toggled(now, target.id))}
            />
          ))}
        </ul>
      ) : (
        <p className="py-8 text-center text-muted text-sm">Nobody to start right now.</p>
      )}
    </DialogForm>
  )
}

interface TargetRowProps {
  target: OutreachTarget
  isPicked: boolean
  onToggle(): void
}

function TargetRow({ target, isPicked, onToggle }: TargetRowProps) {
  const { name, sub, phone, email, running } = target
  // Links the label to the checkbox, so a click on the name or the contact text toggles the row as
  // well.
  const id = useId()
  // With both contacts this gives "phone · email", with one just that word, and with neither "no
  // contact". It only informs: a target without a contact can still be picked. For a running
  // target "Already in plan" is shown in its place.
  const contacts = [phone && 'phone', email && 'email'].filter(Boolean).join(' · ') || 'no contact'
  return (
    <li className={mergeClasses('flex items-center gap-3 px-3 hover:bg-hover', running && 'opacity-55')}>
      <Checkbox id={id} checked={isPicked} disabled={running} onCheckedChange={onToggle} />
      <label htmlFor={id} className="flex min-h-12 min-w-0 grow items-center gap-3 py-1.5">
        <span className="min-w-0 grow">
          <span className="block truncate text-sm">{name}</span>
          <span className="block truncate text-compact text-muted">{sub}</span>
        </span>
        <span className="shrink-0 text-compact text-muted">{running ? 'Already in plan' : contacts}</span>
      </label>
    </li>
  )
}

/**
 * 2 started, 1 skipped and paused give "2 started, 1 already in this plan. Nothing goes out until
 * Outreach is switched on." With 0 skipped and not paused it is just "2 started."
 */
function startedText({ started, skipped, paused }: EnrollResult) {
  const already = skipped ? `, ${skipped} already in this plan` : ''
  return `${started} started${already}.${paused ? ' Nothing goes out until Outreach is switched on.' : ''}`
}
