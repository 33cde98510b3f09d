import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { CountBadge } from '../../ui/badge'
import { Card, Section } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { ListSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { LeaveRequestRow } from '../leave/leave-request-row'
import { useTime } from '../use-time-boot'

/** Everything that waits for this person's answer. */
export function ApprovalsPage() {
  const { canManage } = useTime().boot
  return (
    <Page width="read">
      <PageHeader title="Approvals" desc={canManage ? 'Leave requests waiting for you.' : undefined} />
      {canManage ? (
        <LeaveToApprove />
      ) : (
        <EmptyState title="Nothing to approve" body="Leave from people who report to you shows here." />
      )}
    </Page>
  )
}

function LeaveToApprove() {
  const { reload: reloadBoot } = useTime()
  const { data, error, reload } = useLoaded(() => rpc('time.approvals'))
  useAreaRefresh(reload)
  const requests = data?.leave
  if (!requests)
    return error ? (
      <ErrorState compact title="Leave requests didn't load" error={errorString(error)} retry={reload} />
    ) : (
      <ListSkeleton rows={4} />
    )
  const changed = () => {
    void reload()
    void reloadBoot()
  }
  return (
    <Section
      tour="appr-leave"
      title={
        <span className="flex items-center gap-2">
          Leave <CountBadge n={requests.length} />
        </span>
      }
    >
      {requests.length ? (
        <Card>
          <ul>
            {requests.map(request => (
              <LeaveRequestRow key={request.id} request={request} team onChange={changed} />
            ))}
          </ul>
        </Card>
      ) : (
        <EmptyState
          compact
          title="No leave to approve"
          body="New requests from your team show here, and you get an email."
        />
      )}
    </Section>
  )
}
