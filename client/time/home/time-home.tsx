/*
 * Lays out a person's time page from the shared boot data: check-in, leave balances, coming leave,
 * holidays and who is away. Managers get the team's day and check-in places on top of that, and
 * admins a banner until setup is done. The sections read boot themselves through useTime instead
 * of being handed props, so one reload brings the balances, coming leave and holidays up to date
 * together. The page itself keeps only whether the time-off sheet is open.
 */
import { CalendarPlus, ChevronRight, Settings2 } from 'lucide-react'
import { useState } from 'react'
import { dayRangeText, shortDay } from '../../../model/dates'
import { daysText } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { ColorDot } from '../../ui/color-dot'
import { InfoTip } from '../../ui/info-tip'
import { Card, Section } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { PageLink } from '../../ui/page-link'
import { CheckInCard } from '../check-in/check-in-card'
import { TimeOffSheet } from '../leave/ask/time-off-sheet'
import { CancelLeaveButton } from '../leave/cancel-leave-button'
import { LeaveStatusBadge } from '../leave/leave-status'
import { useTime } from '../use-time-boot'
import { AwayThisWeek } from './away-this-week'
import { BalanceTile } from './balance-tile'
import { leaveRulesSummary } from './leave-rules-summary'
import { TeamTodayRow } from './team-today-row'
import { WhereTodayCard } from './where-today-card'

/** A person's time in one place; for managers also what waits for them. */
export function TimeHome() {
  const { boot } = useTime()
  // Two separate rights: isAdmin governs the banner and the setup links, canManage the team
  // sections. Having one doesn't imply the other here.
  const { isAdmin, canManage, settings, me } = boot
  const [asking, setAsking] = useState(false)
  // Needs both attendance switched on and a punch for this person. It decides the layout, the
  // description and whether "Ask for time off" is drawn quietly, so that checking in stays the
  // main thing to do.
  const hasCheckIn = settings.attendanceOn && Boolean(me.punch)
  return (
    <Page width="dash">
      <PageHeader
        title="Time"
        desc={
          hasCheckIn
            ? 'Check in, see your leave, ask for time off.'
            : 'See your leave, ask for time off, and who is away.'
        }
        primary={
          me.personId
            ? {
                icon: CalendarPlus,
                label: 'Ask for time off',
                tour: 'time-ask',
                quiet: hasCheckIn,
                // The sheet is always rendered and only told to open, so closing it must set this
                // back to false.
                onClick: () => setAsking(true),
              }
            : undefined
        }
      />
      {isAdmin && !settings.setupDone && <SetupBanner />}
      {hasCheckIn ? (
        <div className="@container">
          <div className="grid items-start gap-x-8 @4xl:grid-cols-[minmax(0,24rem)_minmax(0,1fr)]">
            <Section title="Today">
              <CheckInCard />
            </Section>
            <div className="min-w-0">
              <YourLeave />
              <ComingUp />
            </div>
          </div>
        </div>
      ) : (
        <>
          <YourLeave />
          <ComingUp />
        </>
      )}
      {canManage && <TeamTodayRow />}
      {canManage && <WhereTodayCard />}
      <div className="grid gap-x-8 *:min-w-0 lg:grid-cols-2">
        <HolidaysAhead />
        <AwayThisWeek />
      </div>
      <TimeOffSheet open={asking} onClose={() => setAsking(false)} />
    </Page>
  )
}

/**
 * Names the company's own kinds of leave, so the sentence changes with boot.types. It goes away
 * once settings.setupDone is true in a freshly read boot.
 */
function SetupBanner() {
  const { go } = useApp()
  const { boot } = useTime()
  return (
    <button
      type="button"
      onClick={() => go('time.setup')}
      className="no-hit mb-8 flex w-full items-center gap-4 rounded-lg border border-violet/30 bg-violet-soft px-4 py-3.5 text-left transition-colors hover:border-violet"
    >
      <Settings2 className="size-5 shrink-0 text-violet-ink" aria-hidden="true" />
      <span className="min-w-0 grow">
        <span className="block font-semibold text-sm">Check your leave rules (2 minutes)</span>
        <span className="block text-compact text-muted">{leaveRulesSummary(boot.types)}</span>
      </span>
      <ChevronRight className="size-4 shrink-0 text-muted" aria-hidden="true" />
    </button>
  )
}

/**
 * With no tiles to show, the text tells apart a person who has no kinds with a balance and an
 * account without an active People record. The setup link needs both a record and admin rights.
 */
function YourLeave() {
  const { go } = useApp()
  const { isAdmin, me } = useTime().boot
  // A null means there is no number to keep for that kind, so it gets no tile. The test is for
  // null and not for falsy, because 0 days left must still be shown.
  const counted = me.balances.filter(({ left }) => left !== null)
  return (
    <Section title="Your leave" tour="time-balances" aside={<PageLink page="time.leave">History</PageLink>}>
      {counted.length ? (
        <ul className="grid grid-cols-[repeat(auto-fit,minmax(8rem,1fr))] gap-3 max-sm:[&>:last-child:nth-child(odd)]:col-span-2">
          {counted.map(balance => (
            <BalanceTile key={balance.typeId} balance={balance} />
          ))}
        </ul>
      ) : (
        <p className="text-muted text-sm">
          {me.personId
            ? 'No kinds of leave with a balance yet. '
            : "Your People record isn't active, so you have no leave balance here."}
          {me.personId && isAdmin && (
            <Button variant="link" className="h-auto p-0" onClick={() => go('time.setup', { s: 'leave' })}>
              Set them up
            </Button>
          )}
        </p>
      )}
    </Section>
  )
}

/**
 * Unlike the sections around it, this one disappears when empty instead of saying so. Rows are
 * keyed by id and status together, so a request that changes status gets a fresh row, and its
 * cancel button doesn't carry old state over.
 */
function ComingUp() {
  // Handed to the cancel button as onDone. It rereads the whole boot, so the days given back show
  // in the balance tiles as well as in this list.
  const { boot, reload } = useTime()
  const { upcoming } = boot.me
  if (!upcoming.length) return null
  return (
    <Section title="Coming up">
      <Card>
        <ul>
          {upcoming.map(({ id, typeName, color, start, end, days, status, canCancel, wasApproved }) => (
            <li
              key={id + status}
              className="flex flex-wrap items-center gap-x-3 gap-y-1 border-line border-t px-4 py-2.5 text-sm first:border-t-0"
            >
              <ColorDot color={color} />
              <span className="num min-w-0 grow">
                <span className="font-medium">{typeName}</span> · {dayRangeText(start, end)} ·{' '}
                {daysText(days)}
              </span>
              <span className="ml-auto flex items-center gap-3">
                {canCancel && <CancelLeaveButton id={id} change={wasApproved} onDone={reload} />}
                <LeaveStatusBadge s={status} />
              </span>
            </li>
          ))}
        </ul>
      </Card>
    </Section>
  )
}

function HolidaysAhead() {
  const { go } = useApp()
  const { holidays, today, isAdmin } = useTime().boot
  // Dates compare as text, which works because year, month and day come in that order. A holiday
  // today is kept. Cutting to four gives the nearest ones only if the list is already sorted by
  // date.
  const ahead = holidays.filter(({ day }) => day >= today).slice(0, 4)
  return (
    <Section title="Holidays ahead" aside={<PageLink page="time.holidays">All holidays</PageLink>}>
      {ahead.length ? (
        <Card>
          <ul>
            {ahead.map(({ id, day, name, estimate }) => (
              <li
                key={id}
                className="flex items-center gap-4 border-line border-t px-4 py-2.5 text-sm first:border-t-0"
              >
                <span className="num w-20 shrink-0 text-muted">{shortDay(day, true)}</span>
                <span className="min-w-0 grow">{name}</span>
                {estimate && (
                  <span className="flex items-center gap-1 text-compact text-muted">
                    expected
                    <InfoTip label="About expected dates">
                      It depends on the moon or the government's list, and may move by a day or two.
                    </InfoTip>
                  </span>
                )}
              </li>
            ))}
          </ul>
        </Card>
      ) : (
        <p className="text-muted text-sm">
          No holidays added yet.{' '}
          {isAdmin && (
            <Button variant="link" className="h-auto p-0" onClick={() => go('time.holidays')}>
              Add them
            </Button>
          )}
        </p>
      )}
    </Section>
  )
}
