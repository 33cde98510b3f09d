/*
 * Frames the attendance views: a header with its actions, tabs for the day register and the month
 * sheet, and the two dialogs those actions open. The tab goes through kept state, while the open
 * dialog is plain state of this page. If the company has attendance switched off, a short notice
 * takes the place of it all.
 */
import { CalendarClock, Upload } from 'lucide-react'
import { useState } from 'react'
import type { PageProps } from '../../core/client-module'
import { Button } from '../../ui/button'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useKeptState } from '../../ui/use-kept-state'
import { useTime } from '../use-time-boot'
import { DayRegister } from './day-register'
import { FixDayDialog } from './fix-day-dialog'
import { ImportAttendanceDialog } from './import-attendance-dialog'
import { MonthView } from './month-view'

/** Who came in when, and what pay counts for a month. */
export function AttendancePage({ params: { month, p: person } }: PageProps) {
  const { settings, isAdmin, canManage, me } = useTime().boot
  // A month in the page's params makes the month sheet the starting tab. The same month and the
  // person are passed on to MonthView.
  const [tab, setTab] = useKeptState('time.att.tab', month ? 'month' : 'day')
  // One value for both dialogs, so they can't be open together; undefined means neither is.
  const [opened, setOpened] = useState<'fix' | 'import'>()
  const close = () => setOpened(undefined)
  // Comes after the hooks, so their order holds if the setting changes while the page is open.
  if (!settings.attendanceOn) return <SwitchedOff isAdmin={isAdmin} />
  // Import is drawn for admins. Fixing a day needs a `personId`, so a user without one gets no
  // primary action.
  return (
    <Page>
      <PageHeader
        title="Attendance"
        desc={
          canManage
            ? 'Who came in, when, and the month sheet payroll uses.'
            : 'Your days, and a way to fix a missed check-in.'
        }
        actions={
          isAdmin && (
            <Button variant="outline" onClick={() => setOpened('import')}>
              <Upload />
              Import
            </Button>
          )
        }
        primary={
          me.personId
            ? { icon: CalendarClock, label: 'Fix a day', onClick: () => setOpened('fix') }
            : undefined
        }
      />
      <Tabs
        id="att-tab"
        label="Attendance view"
        variant="underline"
        className="mb-5 max-sm:mb-3"
        tabs={[
          { id: 'day', label: 'Day' },
          { id: 'month', label: 'Month sheet' },
        ]}
        value={tab}
        onChange={setTab}
      />
      {tab === 'month' ? <MonthView month={month} person={person} /> : <DayRegister />}
      <FixDayDialog open={opened === 'fix'} onClose={close} />
      <ImportAttendanceDialog open={opened === 'import'} onClose={close} />
    </Page>
  )
}

/**
 * Both readers see the same title; an admin is told where to switch it on, others that it isn't in
 * use.
 */
const SwitchedOff = ({ isAdmin }: { isAdmin: boolean }) => (
  <Page width="read">
    <PageHeader title="Attendance" />
    <EmptyState
      title="Attendance is switched off"
      body={
        isAdmin
          ? 'Switch it on in Time › Setup and everyone can check in from their phone.'
          : "Your company doesn't record attendance in VexoKX."
      }
    />
  </Page>
)
