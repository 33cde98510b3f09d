import { CalendarPlus, Ellipsis } from 'lucide-react'
import { useEffect, useState } from 'react'
import type { PageAsked } from '../../../model/page'
import type { LeaveListQuery } from '../../../model/time/leave-request'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { allPages, usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Card } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useJustMoved } from '../../ui/use-just-moved'
import { useKeptState } from '../../ui/use-kept-state'
import { useIsPhone } from '../../ui/use-media'
import { useTime } from '../use-time-boot'
import { TimeOffSheet } from './ask/time-off-sheet'
import { LeaveBalancesSheet } from './leave-balances-sheet'
import { daysOf, isFiltered, type LeaveFilter, LeaveFilters, NO_FILTERS, STATUSES } from './leave-filters'
import { LeaveRequestDetail } from './leave-request-detail'
import { LeaveRequestRow } from './leave-request-row'
import { RecordLeaveDialog } from './record-leave-dialog'

type Opened = 'ask' | 'balances' | 'record'

/** One's own requests and, for managers, those of their team. */
export function LeavePage({ params }: PageProps) {
  const { boot, reload: reloadBoot } = useTime()
  const { canManage, isAdmin, me } = boot
  const [scope, setScope] = useKeptState<LeaveListQuery['scope']>(
    'time.leave.tab',
    canManage ? 'team' : 'mine',
  )
  const [filters, setFilters] = useKeptState<LeaveFilter>('time.leave.filters', {
    ...NO_FILTERS,
    status: STATUSES.find(status => status === params.status) ?? '',
  })
  const [opened, setOpened] = useState<Opened>()
  const [detail, setDetail] = useState(params.id)
  // also when a notice leads to the same request once more
  useEffect(() => setDetail(params.id), [params])

  const isTeam = scope === 'team'
  const query = {
    scope,
    status: filters.status,
    typeId: filters.typeId,
    personId: isTeam ? filters.personId : '',
    ...daysOf(filters),
  }
  const load = (asked: PageAsked) => rpc('time.leave.list', { ...query, ...asked })
  const { items: requests, error, reload, ...rest } = usePages(load, query)
  // without them there is just no filter by person
  const { data: people = [] } = useLoaded(async () => (isTeam ? rpc('time.people') : []), [isTeam], {
    live: false,
  })
  const justMoved = useJustMoved(requests ?? [])
  const changed = () => {
    void reload()
    void reloadBoot()
  }
  const close = () => setOpened(undefined)

  return (
    <Page>
      <PageHeader
        title="Leave"
        desc={
          canManage
            ? 'Leave requests from your team and from you.'
            : 'Everything you asked for, and what happened to it.'
        }
        actions={canManage && <ManagerActions onChoose={setOpened} />}
        primary={
          me.personId
            ? {
                icon: CalendarPlus,
                label: 'Ask for time off',
                tour: 'leave-ask',
                onClick: () => setOpened('ask'),
              }
            : undefined
        }
      />
      {canManage && (
        <Tabs
          label="Whose leave"
          variant="underline"
          className="mb-5 max-sm:mb-3"
          tabs={[
            { id: 'team', label: 'My team' },
            { id: 'mine', label: 'Mine' },
          ]}
          value={scope}
          onChange={tab => setScope(tab as typeof scope)}
        />
      )}
      <LeaveFilters
        filters={filters}
        onChange={setFilters}
        people={people}
        loadAll={() => allPages(load)}
        subtitle={isTeam ? 'My team' : 'Mine'}
      />
      <div className="mt-4">
        {!requests && <NotLoaded rows={6} error={error} retry={reload} />}
        {requests?.length === 0 && (
          <EmptyState
            compact={isFiltered(filters)}
            title={
              isFiltered(filters)
                ? 'Nothing matches these filters'
                : isTeam
                  ? 'No leave requests yet'
                  : "You haven't asked for leave yet"
            }
            body={
              isTeam
                ? 'When someone asks, it shows here and in Approvals.'
                : 'Ask for time off and it shows here.'
            }
          />
        )}
        {Boolean(requests?.length) && (
          <Card tour="leave-list">
            <ul className={justMoved ? 'pointer-events-none' : ''}>
              {requests?.map(request => (
                <LeaveRequestRow
                  key={request.id}
                  request={request}
                  team={isTeam}
                  onChange={changed}
                  onOpen={() => setDetail(request.id)}
                />
              ))}
            </ul>
            <MoreRows {...rest} />
          </Card>
        )}
      </div>
      <TimeOffSheet open={opened === 'ask'} onClose={close} onDone={reload} />
      <RecordLeaveDialog open={opened === 'record'} onClose={close} onDone={reload} />
      <LeaveBalancesSheet open={opened === 'balances'} canAdjust={isAdmin} onClose={close} onDone={changed} />
      <LeaveRequestDetail id={detail} onClose={() => setDetail(undefined)} onChanged={changed} />
    </Page>
  )
}

function ManagerActions({ onChoose }: { onChoose(opened: Opened): void }) {
  const isPhone = useIsPhone()
  if (!isPhone)
    return (
      <>
        <Button variant="outline" onClick={() => onChoose('balances')}>
          Balances
        </Button>
        <Button variant="outline" onClick={() => onChoose('record')}>
          Record for someone
        </Button>
      </>
    )
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="outline">
          <Ellipsis />
          More
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent>
        <DropdownMenuItem onSelect={() => onChoose('balances')}>Balances</DropdownMenuItem>
        <DropdownMenuItem onSelect={() => onChoose('record')}>Record for someone</DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
