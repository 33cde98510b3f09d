import type { PageProps } from '../core/client-module'
import { useApp } from '../shell'
import { Page } from '../ui/page'
import { SectionSkeleton } from '../ui/skeletons'
import { ErrorState } from '../ui/states'
import { ApprovalsPage } from './approvals/approvals-page'
import { AttendancePage } from './attendance/attendance-page'
import { PhoneCheckInPage } from './check-in/phone-check-in-page'
import { DeductionPage } from './deductions/deduction-page'
import { HolidaysPage } from './holidays/holidays-page'
import { TimeHome } from './home/time-home'
import { LeavePage } from './leave/leave-page'
import { ReviewDialog } from './reviews/review-dialog'
import { SchedulePage } from './schedule/schedule-page'
import { TimeSetupPage } from './setup/time-setup-page'
import { TimeBootProvider } from './time-boot-provider'
import './tours'
import { useTimeBoot } from './use-time-boot'

export function TimeModule(props: PageProps) {
  return (
    <TimeBootProvider>
      <TimePageSwitch {...props} />
    </TimeBootProvider>
  )
}

function TimePageSwitch({ page, params }: PageProps) {
  const { boot, error, reload } = useTimeBoot()
  if (!boot)
    return (
      <Page width="read">
        {error ? (
          <ErrorState title="Time didn't load" error={error} retry={reload} />
        ) : (
          <SectionSkeleton rows={6} />
        )}
      </Page>
    )
  if (page === 'time.leave') return <LeavePage id={params.id} />
  if (page === 'time.approvals') return <ApprovalsPage />
  if (page === 'time.calendar') return <SchedulePage params={params} />
  if (page === 'time.attendance') return <AttendancePage month={params.month} person={params.p} />
  if (page === 'time.phone') return <PhoneCheckInPage token={params.t ?? ''} />
  if (page === 'time.holidays') return <HolidaysPage />
  if (page === 'time.setup') return <TimeSetupPage section={params.s ?? params.section} person={params.p} />
  if (page === 'time.deduction' && params.id)
    return (
      <>
        <TimeHome />
        <DeductionPage id={params.id} />
      </>
    )
  if (page === 'time.review' && params.id) return <ReviewPage id={params.id} />
  return <TimeHome />
}

/** A review over Time's first page, as notices open it. */
function ReviewPage({ id }: { id: string }) {
  const { back } = useApp()
  return (
    <>
      <TimeHome />
      <ReviewDialog id={id} onClose={() => back('time.home')} />
    </>
  )
}
