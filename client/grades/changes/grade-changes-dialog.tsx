/*
 * Lists proposed promotions and increments by status and lets the viewer act on those that wait.
 * The chosen filter goes into the request for each page of the list. Each row leads to the
 * person's profile and carries either a badge with the outcome or the buttons to decide. A
 * decision is confirmed first, then sent, and the list is loaded again so that the row shows its
 * new state or leaves the filter.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import type { GradeChange } from '../../../model/grades/grade-change'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { ask } from '../../ui/ask'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { FilterChip } from '../../ui/form/filter-chip'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { Card, MetaLine } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { gradeTaka } from '../parts/amounts'

/**
 * The keys do two jobs: they are sent to the service as the status to list, and they are looked up
 * with a change's own status to label its row. They must therefore match the service's values. The
 * order here is the order of the chips.
 */
export const CHANGE_FILTERS = {
  pending: 'Waiting',
  approved: 'Approved',
  declined: 'Declined',
  withdrawn: 'Withdrawn',
  all: 'All',
} as const
/**
 * Follows the keys above, so a new filter needs adding in one place.
 */
type ChangeFilter = keyof typeof CHANGE_FILTERS

interface GradeChangesDialogProps {
  open: boolean
  /** sees every proposal and decides on them */
  mayDecide: boolean
  onClose(): void
}

/** Every promotion and increment that was proposed, waiting or decided. */
export function GradeChangesDialog({ open, mayDecide, onClose }: GradeChangesDialogProps) {
  const [status, setStatus] = useState<ChangeFilter>('pending')
  // Items are undefined until a first page is there, which is told apart from an empty list: the
  // one shows NotLoaded with a retry, the other "Nothing waiting" or "Nothing here". The rest goes
  // on to MoreRows.
  const { items, error, reload, ...rest } = usePages(
    page => rpc('grades.change.list', { status, ...page }),
    status,
  )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="xl"
      guard={false}
      title="Promotions and increments"
      desc={mayDecide ? 'Every proposal, waiting or decided.' : "Your team's proposals and your own."}
    >
      <div className="flex flex-wrap gap-2">
        {Object.entries(CHANGE_FILTERS).map(([key, label]) => (
          <FilterChip key={key} on={key === status} onClick={() => setStatus(key as ChangeFilter)}>
            {label}
          </FilterChip>
        ))}
      </div>
      {!items && <NotLoaded compact rows={3} error={error} retry={reload} />}
      {items?.length === 0 && (
        <EmptyState compact title={status === 'pending' ? 'Nothing waiting' : 'Nothing here'} />
      )}
      {items && items.length > 0 && (
        <div>
          <Card>
            {items.map(change => (
              <ChangeRow
                key={change.id}
                change={change}
                mayDecide={mayDecide}
                onDone={reload}
                onClose={onClose}
              />
            ))}
          </Card>
          <MoreRows {...rest} />
        </div>
      )}
    </FormModal>
  )
}

interface ChangeRowProps {
  change: GradeChange
  /**
   * Affects the decision buttons alone; withdrawing depends on the change's own rights.
   */
  mayDecide: boolean
  onDone(): void
  /**
   * Closes the whole dialog, not the row.
   */
  onClose(): void
}

function ChangeRow({ change, mayDecide, onDone, onClose }: ChangeRowProps) {
  const { go } = useApp()
  // The status picks the right-hand side: a pending change gets buttons, a settled one a badge.
  // Who decided is named only once it is no longer pending.
  const { person, kindLabel, from, to, effective, gross, by, status, decidedBy, note } = change
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2 border-line border-t px-4 py-3 first:border-t-0">
      <button
        type="button"
        className="no-hit min-w-0 grow basis-72 text-left hover:underline"
        onClick={() => {
          // The dialog is closed as well as left, so that it doesn't stay open over the profile.
          onClose()
          go('people.profile', { id: person.id })
        }}
      >
        <p className="font-medium text-sm">
          {person.name} <span className="font-normal text-muted">{kindLabel}</span>
        </p>
        <MetaLine
          items={[
            `${from.level} to ${to.level}`,
            `From ${shortDate(effective)}`,
            gross !== null && `${gradeTaka(gross)} gross`,
            by && `By ${by}`,
            status !== 'pending' && decidedBy && `${CHANGE_FILTERS[status]} by ${decidedBy}`,
          ]}
        />
        {note && <p className="mt-0.5 text-compact">{note}</p>}
      </button>
      {status === 'pending' ? (
        <Decision change={change} mayDecide={mayDecide} onDone={onDone} />
      ) : (
        <Badge tone={status === 'approved' ? 'good' : 'neutral'}>{CHANGE_FILTERS[status]}</Badge>
      )}
    </div>
  )
}

/**
 * The buttons of a waiting change. Approving and declining need both mayDecide from the dialog and
 * can.decide on the change; either one alone shows neither button.
 */
function Decision({ change, mayDecide, onDone }: Omit<ChangeRowProps, 'onClose'>) {
  const { id, person, can } = change
  const { busy, step } = useStep()
  // Lower case, because it stands in the middle of the questions below.
  const kind = change.kindLabel.toLowerCase()
  // The message also serves as the step's name, so the texts passed in should differ from each
  // other.
  const act = (work: () => Promise<unknown>, done: string) =>
    step(done, async () => {
      // The message and the reload wait for the service. A failed request throws here, and the row
      // stays as it was.
      await work()
      toast.success(done)
      onDone()
    })
  const approve = async () => {
    // Asked before act, so the buttons aren't busy while the question is open. An answer of no
    // ends it here without a request.
    const sure = await ask({
      title: `Approve ${person.name}'s ${kind}?`,
      body: 'Their grade history, letter and salary line follow from the effective date.',
      confirm: 'Approve',
      tone: 'neutral',
    })
    if (sure) await act(() => rpc('grades.change.decide', [id], { approve: true }), 'Approved')
  }
  const decline = async () => {
    const sure = await ask({
      title: `Decline ${person.name}'s ${kind}?`,
      body: 'The proposer is told. Nothing changes for the person.',
      confirm: 'Decline',
      tone: 'warn',
    })
    // Sends no note, unlike the decline in PendingChangeStrip, which has a field for one.
    if (sure) await act(() => rpc('grades.change.decide', [id], { approve: false }), 'Declined')
  }
  const withdraw = async () => {
    const sure = await ask({
      title: 'Withdraw this proposal?',
      body: "Nothing changes for the person. It's kept under Withdrawn.",
      confirm: 'Withdraw',
      tone: 'warn',
    })
    // Withdrawing takes the bare id, whereas deciding takes a list, here with one id in it.
    if (sure) await act(() => rpc('grades.change.withdraw', id), 'Withdrawn')
  }
  // Shared by the three buttons, so that all of them are disabled while one request runs.
  const button = { size: 'sm', disabled: Boolean(busy) } as const
  return (
    <div className="flex gap-2">
      {can.withdraw && (
        <Button {...button} variant="ghost" onClick={withdraw}>
          Withdraw
        </Button>
      )}
      {mayDecide && can.decide && (
        <>
          <Button {...button} variant="outline" onClick={decline}>
            Decline
          </Button>
          <Button {...button} variant="outline" onClick={approve}>
            Approve
          </Button>
        </>
      )}
    </div>
  )
}
