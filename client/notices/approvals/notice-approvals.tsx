/*
 * Lists the notices that wait for an owner's yes or no, page by page, and draws nothing while none
 * are loaded. The rows, the total in the badge and the button for more all come from one
 * `usePages` call. Each row is handed `reload`, so an answered notice leaves once the list has
 * been fetched anew.
 */
import type { WaitingItem } from '../../../model/waiting'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { CountBadge } from '../../ui/badge'
import { Card, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { useArrival } from '../../ui/together'
import { NoticeApprovalRow } from './notice-approval-row'

/** On the Notices page of owners; nothing while nothing waits. */
export function NoticeApprovals() {
  const {
    list,
    items = [],
    total = 0,
    next,
    more,
    error,
    reload,
  } = usePages(asked => rpc('waits.list', 'notices.approval', asked), 'notices.approval')
  // A failed load counts as arrived too, not just a good one. Being a hook, this has to stay above
  // the early return.
  useArrival(Boolean(list || error))
  if (!items.length) return null
  // The cast rests on the kind asked for above. One loaded record with a `pendingEnd` is enough to
  // make `areHidden` false and drop the aside.
  const waiting = items as WaitingItem<'notices.approval'>[]
  // a later end is asked for what people see already
  const areHidden = waiting.every(({ record }) => !record.pendingEnd)
  return (
    <Section
      title={
        <span className="flex items-center gap-2">
          Waiting for your approval <CountBadge n={total} />
        </span>
      }
      aside={
        areHidden && <span className="max-sm:hidden">Nobody sees these until an owner approves them</span>
      }
    >
      <Card>
        <ul>
          {waiting.map(({ id, record }) => (
            <NoticeApprovalRow key={id} record={record} onDone={reload} />
          ))}
        </ul>
      </Card>
      <MoreRows next={next} more={more} />
    </Section>
  )
}
