/*
 * Lists calls and messages page by page, narrowed down by the filters on the server's side. The
 * same filter object goes into the request and to usePages beside it, and one row at a time can be
 * open.
 */
import { useState } from 'react'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Card } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import type { ActivityListProps } from './activity-list-props'
import { OutreachAttemptRow } from './attempt-row'

export function AttemptList({ filters: { range, chosen, isSet }, search }: ActivityListProps) {
  const { channel, planId, result: status } = chosen
  // The 'all' preset leaves both dates out of the request altogether.
  const days = range.preset === 'all' ? {} : { from: range.from, to: range.to }
  // The chosen result travels under the name status. The page's own keys are spread after these,
  // so they win on a clash.
  const asked = { channel, planId, status, q: search, ...days }
  const { items, next, more, error, reload } = usePages(
    page => rpc('outreach.attempts', { ...asked, ...page }),
    asked,
  )
  // Holds the id of the open row, or '' for none, so opening one closes another.
  const [opened, open] = useState('')
  if (!items || error)
    return <NotLoaded rows={5} label="Loading calls and messages" error={error} retry={reload} />
  // An empty page with a next one isn't the end: the list is still drawn, with its button for
  // more.
  if (!items.length && !next)
    return isSet ? (
      <EmptyState
        title="Nothing matches"
        body="No call or message fits these filters. Try a longer range or clear them."
      />
    ) : (
      <EmptyState title="Nothing yet" body="When a plan calls or messages someone, it shows here." />
    )
  return (
    <>
      <Card tour="out-log">
        <VirtualList
          divided
          items={items}
          keyOf={({ id }) => id}
          render={attempt => (
            <OutreachAttemptRow
              attempt={attempt}
              isOpen={opened === attempt.id}
              onToggle={() => open(opened === attempt.id ? '' : attempt.id)}
            />
          )}
        />
      </Card>
      <MoreRows next={next} more={more} />
    </>
  )
}
