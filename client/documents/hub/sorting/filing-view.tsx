/*
 * Shows what the automatic filing did and lets somebody run it, accept, reject or undo its
 * placements, and retry documents it couldn't place. One loaded status feeds the headline, the
 * open needs and the three tabs. Each action goes through the shared act helper, which calls the
 * server, confirms with a toast and reloads that status, so rows move between tabs by fresh data
 * and not by local edits. The name given to act marks which button or row is busy.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { FilingPlacement, FilingStatus } from '../../../../model/documents/sorting'
import { pluralWord } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { Card } from '../../../ui/layout'
import { ProgressBar } from '../../../ui/progress'
import { EmptyState, ErrorState, PreviewStatus } from '../../../ui/states'
import { Tabs } from '../../../ui/tabs'
import { VexoMark } from '../../../ui/vexo-mark'
import { FilingRow } from './filing-row'

/**
 * These names double as keys of the loaded status, which is how status[tab] finds the list to
 * show. A new tab needs a list of the same name there and an entry in EMPTY.
 */
type Tab = 'review' | 'filed' | 'unplaced'

/** What was filed by itself, and what waits for somebody to say where it belongs. */
export function VexoFilingView({ onOpen }: { onOpen(id: string): void }) {
  const { data: status, error, reload } = useLoaded(() => rpc('documents.router.list'))
  // Undefined until the first status arrives, because the opening tab depends on what is in it.
  const [chosen, setChosen] = useState<Tab>()
  const { busy, step } = useStep()
  // An error takes over the view only while there is nothing to show; with a status at hand the
  // lists stay on screen.
  if (!status && error) return <ErrorState error={error} retry={reload} />
  if (!status) return <PreviewStatus text="Reading what Vexo filed…" className="py-12" />

  const tab = chosen ?? firstTab(status)
  // Pins the opening tab during render. Without it, accepting the last waiting placement would
  // make firstTab jump to another tab after the reload. React renders again at once with chosen
  // set, so this runs a single time and doesn't loop.
  if (!chosen) setChosen(tab)
  // The name becomes the busy marker: "run" for the headline button, the placement id for a filed
  // or waiting row, the document id for an unplaced one. Whoever compares against busy must use
  // the same value.
  const act = (name: string, toasted: string, work: () => Promise<unknown>) =>
    step(name, async () => {
      // The order matters: a failing call throws here, so neither the success toast nor the reload
      // follows. The reload is awaited within the step, so the row stays busy until the new lists
      // are in.
      await work()
      toast.success(toasted)
      await reload()
    })
  // Runs the router for this one document, whereas the headline button passes no ids. The document
  // id is also the busy name, since unplaced rows have no placement id.
  const tryAgain = (id: string) => act(id, 'Read again', () => rpc('documents.router.run', { ids: [id] }))

  return (
    <div className="mt-4 grid grid-cols-1 gap-6">
      <div className="max-sm:order-2">
        <FilingHead
          status={status}
          isRunning={busy === 'run'}
          onRun={() =>
            act('run', 'Vexo filing ran. Anything still waiting is below.', () =>
              rpc('documents.router.run', {}),
            )
          }
        />
      </div>
      <div className="max-sm:order-3">
        <Needs status={status} />
      </div>
      <div className="grid grid-cols-1 gap-4">
        <Tabs
          id="filing"
          label="Vexo filing"
          tabs={[
            { id: 'review', label: 'Waiting for you', count: status.review.length || undefined },
            {
              id: 'filed',
              label: 'Filed by Vexo',
              count: status.filed.filter(({ status }) => status !== 'undone').length || undefined,
            },
            { id: 'unplaced', label: "Couldn't place", count: status.unplaced.length || undefined },
          ]}
          value={tab}
          onChange={id => setChosen(id as Tab)}
        />
        {!status[tab].length && <EmptyState compact title={EMPTY[tab][0]} body={EMPTY[tab][1]} />}
        {tab !== 'unplaced' && status[tab].length > 0 && (
          <Card className="divide-y divide-line">
            {status[tab].map(placement => (
              <FilingRow
                key={placement.id}
                placement={placement}
                isBusy={busy === placement.id}
                onOpen={() => onOpen(placement.docId)}
                actions={<PlacementActions placement={placement} isBusy={busy === placement.id} act={act} />}
              />
            ))}
          </Card>
        )}
        {tab === 'unplaced' && status.unplaced.length > 0 && (
          <Card className="divide-y divide-line">
            {status.unplaced.map(({ docId, title, type, why }) => (
              <div key={docId} className="flex items-center gap-3 px-4 py-3 text-sm">
                <div className="min-w-0 grow">
                  <button
                    type="button"
                    onClick={() => onOpen(docId)}
                    className="max-w-full truncate text-left font-medium underline-offset-4 hover:underline"
                  >
                    {title}
                  </button>
                  <p className="text-compact text-muted">
                    {type !== 'Other' && `${type}. `}
                    {why}
                  </p>
                </div>
                {status.can.run && (
                  <Button variant="ghost" size="sm" disabled={busy === docId} onClick={() => tryAgain(docId)}>
                    Try again
                  </Button>
                )}
              </div>
            ))}
          </Card>
        )}
      </div>
    </div>
  )
}

/** Where there is something to see when the view opens. */
function firstTab({ review, filed }: FilingStatus): Tab {
  // Waiting placements come first, then filed ones. With both empty it is "unplaced", even if that
  // list is empty too, so there is always a valid tab.
  if (review.length) return 'review'
  return filed.length ? 'filed' : 'unplaced'
}

/**
 * Title and body shown when the chosen list has no rows. The filed tab goes by the whole list
 * here, while its counter leaves out undone placements, so it can show rows without a number.
 */
const EMPTY: Record<Tab, [title: string, body: string]> = {
  review: [
    'Nothing waits for you',
    "When Vexo isn't sure where a document goes, it asks here, with its reason.",
  ],
  filed: [
    'Nothing filed yet',
    'Vexo files a document by itself only when one place clearly fits: its number on a Money entry, its period on a task, the person named on it.',
  ],
  unplaced: [
    'Every document read has a home',
    "Documents Vexo can't place show here with why, so you can file them yourself.",
  ],
}

interface FilingHeadProps {
  status: FilingStatus
  isRunning: boolean
  onRun(): void
}

function FilingHead({ status, isRunning, onRun }: FilingHeadProps) {
  const { counts, settings, can, progress } = status
  // Both are numbers here; review is a count, not the list of the same name that the tabs use.
  const { filedWeek, review } = counts
  const { read, total } = progress
  // With no documents at all this is 100, which avoids dividing by zero and matches the line
  // "Every document read". With 45 of 60 read it is 75.
  const percent = total ? Math.round((read / total) * 100) : 100
  // Three outcomes: a count of 3 gives "3 waiting for you.", zero with auto on gives the
  // all-clear, and zero with auto off gives false, which renders nothing and leaves the "Only
  // suggests" sentence on its own.
  const waiting = review ? `${review} waiting for you.` : settings.auto && 'Nothing waits for you.'
  return (
    <Card className="grid gap-4 p-4">
      <div className="flex items-center gap-4">
        <VexoMark size={36} state={isRunning ? 'think' : 'idle'} />
        <div className="min-w-0 grow">
          <h2 className="font-semibold text-base">
            {filedWeek
              ? `Vexo filed ${filedWeek} ${pluralWord(filedWeek, 'document')} this week`
              : 'Nothing filed by itself this week'}
          </h2>
          <p className="text-muted text-sm">
            {!settings.auto && 'Only suggests: every placement waits for you. '}
            {waiting}
          </p>
        </div>
        {can.run && (
          <Button variant="outline" disabled={isRunning} onClick={onRun}>
            Run now
          </Button>
        )}
      </div>
      <div className="grid gap-1.5 text-compact">
        <p className="flex justify-between">
          <span>{read < total ? 'Reading every document once' : 'Every document read'}</span>
          <span className="num text-muted">
            {read} of {total}
          </span>
        </p>
        <ProgressBar value={percent} />
      </div>
    </Card>
  )
}

function Needs({ status: { needs } }: { status: FilingStatus }) {
  // A need without a page keeps its button, disabled, so its count can still be read. Only to_sort
  // opens its page with a view parameter; a count of zero is muted but still listed.
  const { go } = useApp()
  if (!needs.length) return null
  return (
    <section aria-label="Still needs a paper" className="flex flex-wrap items-center gap-2 text-sm">
      <h2 className="mr-1 text-muted">Still needs a paper</h2>
      {needs.map(({ key, label, count, page }) => (
        <Button
          key={key}
          variant="outline"
          size="sm"
          disabled={!page}
          onClick={() => go(page, key === 'to_sort' ? { view: 'review' } : {})}
        >
          <b className={count ? 'num font-semibold' : 'num font-normal text-muted'}>{count}</b>
          {label}
        </Button>
      ))}
    </section>
  )
}

interface PlacementActionsProps {
  placement: FilingPlacement
  isBusy: boolean
  /**
   * Typed as returning nothing, so the buttons neither wait for the work nor handle its failure;
   * that is left to the step behind act.
   */
  act(name: string, toasted: string, work: () => Promise<unknown>): void
}

function PlacementActions({ placement: { id, status, can, area }, isBusy, act }: PlacementActionsProps) {
  // Settled first, because an undone placement offers no further action, whatever can says.
  if (status === 'undone') return <Badge>Undone</Badge>
  // Somebody without the right to undo gets false here, so the row simply ends without a button.
  if (status === 'filed')
    return (
      can && (
        <Button
          variant="ghost"
          size="sm"
          disabled={isBusy}
          onClick={() => act(id, 'Undone, exactly as it was', () => rpc('documents.router.undo', id))}
        >
          Undo
        </Button>
      )
    )
  // Past this point the placement is waiting for review. Those who can't decide are told which
  // area's people can, instead of seeing buttons; accept and reject below share the placement id
  // as busy name, so one blocks the other.
  if (!can) return <span className="text-compact text-muted">Someone with access to {area} decides</span>
  return (
    <>
      <Button
        variant="outline"
        size="sm"
        disabled={isBusy}
        onClick={() => act(id, 'Done', () => rpc('documents.router.accept', id))}
      >
        Accept
      </Button>
      <Button
        variant="ghost"
        size="sm"
        disabled={isBusy}
        onClick={() => act(id, "It won't be suggested again", () => rpc('documents.router.reject', id, ''))}
      >
        Not this
      </Button>
    </>
  )
}
