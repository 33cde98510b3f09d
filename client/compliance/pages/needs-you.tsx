/*
 * Gathers what waits for the current person into one list of clickable rows, and draws nothing
 * when there is neither a row nor unfinished setup. The rows come from the loaded boot data in a
 * fixed order: open requests, closed tasks without proof, then pending suggestions. The setup row
 * follows them for admins only, and shares its button with the plain rows. A plain row leads
 * elsewhere when clicked, while the setup row unfolds its steps in place.
 */
import { Check, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { hasProof } from '../../../model/compliance/boot'
import { daysUntil, isTaskOpen } from '../../../model/compliance/task'
import { dueWords } from '../../../model/dates'
import { lowerFirst, plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { type SetupStep, useSetupSteps } from './setup-steps'
import { useOpenList } from './use-open-list'

interface Row {
  key: string
  title: ReactNode
  sub: ReactNode
  onClick(): void
}

/** What waits for whoever is looking: requests to them, proof to add, suggestions and what is left of the setup. */
export function NeedsYou() {
  const rows = useWaitingRows()
  const steps = useSetupSteps()
  const { me } = useCompliance().boot
  // The steps are computed for non-admins too, because hooks have to run on every render, before
  // the early return; only the admin test below keeps the setup row from them.
  const open = steps.filter(({ done }) => !done)
  const hasSetup = me.admin && open.length > 0
  if (!rows.length && !hasSetup) return null
  // The setup counts as one in the heading, however many steps are open: 2 rows and 3 unfinished
  // steps give a count of 3.
  return (
    <section className="mb-8">
      <GroupHeading title="Needs you" count={rows.length + Number(hasSetup)} tour="ov-needs" />
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {rows.map(row => (
          <li key={row.key}>
            <WaitingRow {...row} />
          </li>
        ))}
        {hasSetup && <SetupRow steps={steps} open={open} />}
      </ul>
    </section>
  )
}

function useWaitingRows(): Row[] {
  const { boot, nameOf, openTask } = useCompliance()
  const { go } = useApp()
  const openList = useOpenList()
  const { me, tasks, reqs, today, ai } = boot
  // Both levels must be open: the request itself and this person's own entry in it. Once their
  // entry has another state the row goes away, even if others on the same request are still open.
  const asked = reqs.filter(
    ({ st, people }) => st === 'Open' && people.some(({ person, s }) => person === me.id && s === 'Open'),
  )
  // Admins see every closed task that lacks proof, others only those they closed themselves. The
  // row's text and the list it opens follow the same split.
  const unproven = tasks.filter(
    task => !isTaskOpen(task) && !hasProof(boot, task) && (me.admin || task.doneBy === me.id),
  )
  // Gives undefined when the task is not in the boot data; the row then shows who asked and leaves
  // the title out.
  const titleOf = (id: string) => tasks.find(task => task.id === id)?.t
  const row = (key: string, title: ReactNode, sub: ReactNode, onClick: () => void): Row => ({
    key,
    title,
    sub,
    onClick,
  })
  // Proof and suggestions each take at most one row that carries a count, so their fixed keys
  // can't repeat. Requests get a row each, keyed by their own id.
  return [
    ...asked.map(({ id, ask, by, task, due }) =>
      row(
        id,
        <OutsideText>{ask}</OutsideText>,
        <>
          {nameOf(by)} asked you
          {titleOf(task) && <OutsideText> · {titleOf(task)}</OutsideText>}
          {due && ` · ${dueWords(daysUntil(due, today))}`}
        </>,
        () => openTask(task, 'ups'),
      ),
    ),
    ...(unproven.length
      ? [
          row(
            'proof',
            `${plural(unproven.length, 'task')} closed without proof`,
            me.admin
              ? 'Ask whoever closed them to upload the receipt.'
              : 'Upload the challan or receipt, or add a reference note.',
            () => openList({ time: 'done', who: me.admin ? 'all' : 'me' }),
          ),
        ]
      : []),
    ...(ai?.canApprove && ai.pending
      ? [
          row(
            'suggestions',
            `${plural(ai.pending, 'suggestion')} to review`,
            'From Discover. Approve and assign, or dismiss.',
            () => go('compliance.discover'),
          ),
        ]
      : []),
  ]
}

/**
 * Plain rows leave isOpen undefined, so React writes no aria-expanded and the arrow stays put. The
 * setup row passes true or false, which announces it as something that unfolds and turns the arrow
 * when open.
 */
function WaitingRow({
  title,
  sub,
  onClick,
  isOpen,
  end,
}: Omit<Row, 'key'> & { isOpen?: boolean; end?: ReactNode }) {
  return (
    <button
      type="button"
      aria-expanded={isOpen}
      onClick={onClick}
      className="no-hit flex w-full items-center gap-3 px-4 py-3 text-left transition-colors hover:bg-hover"
    >
      <span className="min-w-0 grow">
        <span className="block font-medium text-sm">{title}</span>
        <span className="block text-compact text-muted">{sub}</span>
      </span>
      {end}
      <ChevronRight
        aria-hidden="true"
        className={mergeClasses('size-4 shrink-0 text-faint transition-transform', isOpen && 'rotate-90')}
      />
    </button>
  )
}

/**
 * NeedsYou draws this only with at least one open step, so the empty fallback title is there for
 * the type. Five steps with two open read "3 of 5 done", followed by the first open one as next.
 */
function SetupRow({ steps, open }: { steps: SetupStep[]; open: SetupStep[] }) {
  // Kept in this component, so the steps are folded again whenever the row is mounted anew.
  const [isOpen, setOpen] = useState(false)
  return (
    <li>
      <WaitingRow
        title="Finish setting up Compliance"
        sub={`${steps.length - open.length} of ${steps.length} done · next: ${lowerFirst(open[0]?.title ?? '')}`}
        isOpen={isOpen}
        onClick={() => setOpen(!isOpen)}
      />
      {isOpen && (
        <ol className="border-line border-t bg-surface/50 px-2 py-2">
          {steps.map(({ done, title, hint, run }) => (
            <li key={title}>
              <button
                type="button"
                disabled={done}
                onClick={run}
                className="no-hit flex w-full items-start gap-3 rounded-md px-2 py-2 text-left text-sm enabled:hover:bg-hover"
              >
                <span
                  className={mergeClasses(
                    'mt-0.5 grid size-5 shrink-0 place-items-center rounded-full border',
                    done ? 'border-transparent bg-good-fill text-white' : 'border-line-strong',
                  )}
                >
                  {done && <Check className="size-3" strokeWidth={3} aria-label="Done" />}
                </span>
                <span>
                  <span className={mergeClasses(done && 'text-muted line-through')}>{title}</span>
                  {!done && <span className="block text-compact text-muted">{hint}</span>}
                </span>
              </button>
            </li>
          ))}
        </ol>
      )}
    </li>
  )
}
