/*
 * Shows account deletion requests to operators, either those still waiting or the whole list.
 * DeletionsTab loads them and picks the view; Requests draws the rows and owns the one dialog that
 * both stop and erase use. Both actions end by loading the list again, which is how a row changes
 * its state or leaves the waiting view. That state isn't a field of its own: deletionState works
 * it out from two dates, and the filter, the texts, the badge and the buttons all rely on it.
 */
import { Ellipsis, OctagonX } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { DeletionRequest } from '../../model/operator/methods'
import { errorOr } from '../core/error-texts'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { Badge } from '../ui/badge'
import { Button } from '../ui/button'
import { DropdownMenu, DropdownMenuContent, DropdownMenuItem, DropdownMenuTrigger } from '../ui/dropdown-menu'
import { Card, Row } from '../ui/layout'
import { NotLoaded } from '../ui/not-loaded'
import { EmptyState } from '../ui/states'
import { Tabs } from '../ui/tabs'
import { ICON_BUTTON } from '../ui/toolbar'
import { useConfirmWithReason } from '../ui/use-confirm-step'
import { useGrowingList } from '../ui/use-growing-list'
import { opsDate } from './formats'

/** People who deleted their own account, until that is carried out. */
export function DeletionsTab() {
  const { data, error, reload } = useLoaded(() => rpc('ops.deletions'), [], { live: false })
  const [view, setView] = useState('waiting')
  // An error counts only while there is no data; with neither, NotLoaded gets no error to show.
  if (!data) return <NotLoaded error={error && errorOr(error, "Couldn't load.")} retry={reload} />
  // Worked out whatever the view is, because the tab shows its count too: with five requests of
  // which two are open, the tabs read 2 and 5.
  const waiting = data.filter(request => deletionState(request) === 'open')
  const shown = view === 'waiting' ? waiting : data
  // The key on Requests mounts it anew for the other view, so the grown length of one list and an
  // open dialog don't carry over.
  return (
    <>
      <div className="mb-3 flex flex-wrap items-center gap-3">
        <Tabs
          label="Show"
          role="radiogroup"
          value={view}
          onChange={setView}
          tabs={[
            { id: 'waiting', label: 'Waiting', count: waiting.length },
            { id: 'all', label: 'All', count: data.length },
          ]}
        />
        <p className="text-compact text-muted">
          Each one erases itself after its cooling-off. Stop one the person didn't ask for.
        </p>
      </div>
      {shown.length > 0 && <Requests key={view} requests={shown} reload={reload} />}
      {shown.length === 0 && (
        <EmptyState
          title={view === 'waiting' ? 'No deletion requests waiting' : 'No deletion requests yet'}
          body="When someone deletes their account in Settings, it shows here until it is erased."
        />
      )}
    </>
  )
}

/**
 * Mounted only when there is at least one request, so it needs no empty state.
 */
function Requests({ requests, reload }: { requests: DeletionRequest[]; reload(): Promise<unknown> }) {
  // One dialog serves all rows; each call to ask fills it for the request that was clicked.
  const { ask, dialog } = useConfirmWithReason()
  const { shown, end } = useGrowingList(requests)
  // Shared ending of both actions. The message comes first and the reload isn't waited for.
  const done = (text: string) => {
    toast.success(text)
    void reload()
  }
  // Takes the request from the row, so the dialog names the person and run uses that same
  // request's id. It doesn't set needReason, unlike erase, and leaves that to the dialog's
  // default.
  const stop = ({ id, name }: DeletionRequest) =>
    ask({
      title: `Stop ${name}'s deletion?`,
      body: 'For someone who says they never asked. Nothing is erased. Their sign-in stays closed until a People admin of their company switches it back on.',
      placeholder: 'For example: they replied that they never asked',
      action: 'Stop the deletion',
      tone: 'warn',
      run: reason => rpc('ops.deletions.cancel', id, reason),
      onDone: () => done('Stopped. Nothing will be erased.'),
    })
  // Brings forward what would otherwise happen on the due date. As it can't be undone, ERASE has
  // to be typed, while the reason is optional.
  const erase = ({ id, name, due }: DeletionRequest) =>
    ask({
      title: `Erase ${name}'s account now?`,
      body: `Their details are erased today instead of on ${opsDate(due)}, and they get an email saying it's done. This can't be undone.`,
      needReason: false,
      placeholder: "Optional: why it can't wait",
      typeToConfirm: 'ERASE',
      action: 'Erase now',
      run: reason => rpc('ops.deletions.erase', id, reason),
      onDone: () => done("Erased. They've been emailed."),
    })
  // Stop and Erase now are offered only for open requests; a stopped or erased one keeps its text
  // and badge as a record.
  return (
    <>
      <Card>
        {shown.map(request => (
          <Row key={request.id} className="max-sm:flex-wrap">
            <RequestText {...request} />
            <Standing {...request} />
            {deletionState(request) === 'open' && (
              <>
                <Button variant="outline" size="sm" onClick={() => stop(request)}>
                  <OctagonX />
                  Stop
                </Button>
                <DropdownMenu>
                  <DropdownMenuTrigger aria-label={`More for ${request.name}`} className={ICON_BUTTON}>
                    <Ellipsis className="size-4" />
                  </DropdownMenuTrigger>
                  <DropdownMenuContent align="end">
                    <DropdownMenuItem className="text-bad" onSelect={() => erase(request)}>
                      Erase now…
                    </DropdownMenuItem>
                  </DropdownMenuContent>
                </DropdownMenu>
              </>
            )}
          </Row>
        ))}
      </Card>
      {end}
      {dialog}
    </>
  )
}

/** Of an account that was erased, nobody knows any more whose it was. */
function RequestText(request: DeletionRequest) {
  const { name, company, email, role, requested_at, reason, cancelled_at, cancelled_by, cancel_reason } =
    request
  // Missing facts drop out before the joining, so no stray dots are left: without an email or a
  // reason the line reads role · asked and the date.
  const facts = [email, role, `asked ${opsDate(requested_at)}`, reason && `“${reason}”`]
  return (
    <div className="min-w-0 grow basis-60">
      <p className="break-words">
        <span className="font-semibold">{name || 'Erased account'}</span>{' '}
        <span className="text-muted">· {company}</span>
      </p>
      <p className="break-words text-compact text-muted">{facts.filter(Boolean).join(' · ')}</p>
      {deletionState(request) === 'stopped' && (
        <p className="break-words text-compact text-muted">
          Stopped {opsDate(cancelled_at)}
          {cancelled_by && ` by ${cancelled_by}`}
          {cancel_reason && `: ${cancel_reason}`}
        </p>
      )}
    </div>
  )
}

/**
 * Open shows the date that is still to come, erased the date it happened and, if known, who did
 * it. The details of a stop are in RequestText, so its badge is a single word.
 */
function Standing(request: DeletionRequest) {
  const { due, done_at, done_by } = request
  const state = deletionState(request)
  if (state === 'open') return <Badge tone="warn">Erases {opsDate(due)}</Badge>
  if (state === 'stopped') return <Badge>Stopped</Badge>
  // Only erased is left at this point.
  return (
    <Badge tone="bad">
      Erased {opsDate(done_at)}
      {done_by && ` by ${done_by}`}
    </Badge>
  )
}

/**
 * The order matters: done_at is looked at first, so a request with both dates counts as erased.
 * With neither it is open, and only then can it be acted on.
 */
const deletionState = ({ done_at, cancelled_at }: DeletionRequest) =>
  done_at ? 'erased' : cancelled_at ? 'stopped' : 'open'
