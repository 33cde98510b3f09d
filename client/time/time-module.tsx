/*
 * Wraps all pages of Time in one provider and picks the page to show from a table keyed by page
 * name. The provider sits above the switch, so moving between these pages keeps the same boot
 * record. Until that record exists, the switch shows a loading or failed state in place of the
 * page.
 */
import type { ReactNode } from 'react'
import type { PageProps } from '../core/client-module'
import { useApp } from '../shell'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { ApprovalsPage } from './approvals/approvals-page'
import { AttendancePage } from './attendance/attendance-page'
import { PhoneCheckInPage } from './check-in/phone-check-in-page'
import { DeductionPage } from './deductions/deduction-page'
import { HolidaysPage } from './holidays/holidays-page'
import { TimeHome } from './home/time-home'
import { LeavePage } from './leave/leave-page'
import { LocationsPage } from './locations/locations-page'
import { ReviewDialog } from './reviews/review-dialog'
import { SchedulePage } from './schedule/schedule-page'
import { TimeSetupPage } from './setup/time-setup-page'
import { TimeBootProvider } from './time-boot-provider'
import './tours'
import { useTimeBoot } from './use-time-boot'

/**
 * The switch is a component of its own because a component can't read a context that it provides
 * itself.
 */
export function TimeModule(props: PageProps) {
  return (
    <TimeBootProvider>
      <TimePageSwitch {...props} />
    </TimeBootProvider>
  )
}

function TimePageSwitch({ page, params }: PageProps) {
  const { boot, error, reload } = useTimeBoot()
  // Covers both waiting and failure, with retry asking for the record again. An error while a
  // record is already there does not hide the page.
  if (!boot)
    return (
      <Page width="read">
        <NotLoaded title="Time didn't load" rows={6} error={error} retry={reload} />
      </Page>
    )
  // A page name that is not in the table opens the Time home page.
  return (PAGES[page] ?? PAGES['time.home'])?.(params)
}

/**
 * Each entry passes on only the params its page needs. A deduction or a review opens on top of the
 * home page, and without an id only the home page shows.
 */
const PAGES: Record<string, (params: PageProps['params']) => ReactNode> = {
  'time.home': () => <TimeHome />,
  'time.leave': params => <LeavePage params={params} />,
  'time.approvals': () => <ApprovalsPage />,
  'time.calendar': params => <SchedulePage params={params} />,
  'time.attendance': ({ month, p }) => <AttendancePage month={month} person={p} />,
  'time.locations': () => <LocationsPage />,
  'time.phone': ({ t = '' }) => <PhoneCheckInPage token={t} />,
  'time.holidays': () => <HolidaysPage />,
  'time.setup': ({ s, section, p }) => <TimeSetupPage section={s ?? section} person={p} />,
  'time.deduction': ({ id }) => (
    <>
      <TimeHome />
      {id && <DeductionPage id={id} />}
    </>
  ),
  'time.review': ({ id }) => (
    <>
      <TimeHome />
      {id && <ReviewPage id={id} />}
    </>
  ),
}

/** A review as notices open it. */
function ReviewPage({ id }: { id: string }) {
  const { back } = useApp()
  // A notice can open the review directly, so closing names the home page as the place to go back
  // to.
  return <ReviewDialog id={id} onClose={() => back('time.home')} />
}
