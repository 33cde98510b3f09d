/*
 * Finds which salaries a compliance task is about, loads them and picks the panel to show. The
 * period decides the source: a month, quarter or year needs what was paid, while the other kinds
 * need the employee profiles. Each of the two branches loads its own data and shows the same
 * waiting card until it is there. Without profiles, and without saved pay where that counts, both
 * end in a hint to set the profiles up.
 */
import { monthLater } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { type TaskPayPeriod, taskPayPeriod } from '../../../model/payroll/task-period'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { PayDocsOverlay } from '../documents/pay-docs-overlay'
import { readProfiles } from '../people/pay-profiles'
import { BonusPanel } from './bonus-panel'
import { MonthPanel } from './month-panel'
import { PanelPeople } from './panel-people'
import { QuarterPanel, YearPanel } from './period-tables'
import { PsrPanel } from './psr-panel'
import { ProfilesButton, SalaryPanelFrame, type SalaryTaskProps } from './salary-panel-frame'

/** The salaries that a compliance task is about, with the way to them. */
export function TaskSalaryPanel(props: SalaryTaskProps) {
  // A task that isn't about pay has no period and draws nothing. The overlay stands beside the
  // loading part, so it stays mounted while the card below it changes to a panel.
  const period = taskPayPeriod(props.task, props.today)
  return period ? (
    <>
      <Loaded {...props} period={period} />
      <PayDocsOverlay />
    </>
  ) : null
}

function Loaded({ period, ...props }: SalaryTaskProps & { period: TaskPayPeriod }) {
  // Having months is what tells the two sources apart; undefined means that the profiles are read.
  const months = monthsOf(period)
  return months ? (
    <OfMonths {...props} period={period} months={months} />
  ) : (
    <OfProfiles {...props} period={period} />
  )
}

/**
 * For a year these are its 12 months counted from fy: with 2026-07, place 0 is 2026-07 and place
 * 11 is 2027-06.
 */
function monthsOf(period: TaskPayPeriod) {
  if (period.k === 'month') return [period.m]
  if (period.k === 'quarter') return period.ms
  return period.k === 'year'
    ? Array.from({ length: 12 }, (_, place) => monthLater(period.fy, place))
    : undefined
}

interface LoadedProps extends SalaryTaskProps {
  period: TaskPayPeriod
}

/** What was paid in a month, a quarter or a year. */
function OfMonths({ period, months, ...props }: LoadedProps & { months: string[] }) {
  // Both answers are needed before anything can be said: the count of working people tells a month
  // that isn't saved from a firm without profiles. When either call fails, the whole load fails
  // and is tried again as one.
  const { data, error, reload } = useLoaded(
    () => Promise.all([rpc('payroll.paid.summary', months), rpc('payroll.profiles.summary')]),
    [months.join()],
  )
  if (!data) return <Waiting error={error} retry={reload} />
  const [paid, { working }] = data
  // Both must be lacking: with nobody working now, months that were saved earlier are still shown.
  if (!working && !paid.length) return <NoProfiles />
  if (period.k === 'month') return <MonthPanel {...props} period={period} months={paid} working={working} />
  if (period.k === 'quarter') return <QuarterPanel period={period} months={paid} />
  // monthsOf gives months for three kinds alone, so the check is there to narrow the type for
  // YearPanel.
  return period.k === 'year' && <YearPanel period={period} months={paid} />
}

/** What everybody's profile says. */
function OfProfiles({ period, ...props }: LoadedProps) {
  // setData changes the loaded list in place of another read, which is how a tick shows at once.
  const { data: emps, setData, error, reload } = useLoaded(readProfiles, [])
  if (!emps) return <Waiting error={error} retry={reload} />
  // Whoever left is kept out of the panels and their counts, but stays in the loaded list.
  const working = emps.filter(({ status }) => status !== 'Left')
  if (!working.length) return <NoProfiles />
  if (period.k === 'psr') {
    // Maps over the full list and not over working, or a tick would drop those who left from it.
    const tick = (id: string, on: boolean) =>
      setData(all => all?.map(one => (one.id === id ? ticked(one, on) : one)))
    // The year is taken out before it is added, so ticking twice can't list it twice. From 2024-25
    // and 2025-26, unticking 2025-26 leaves 2024-25.
    const ticked = (profile: PayProfile, on: boolean) => {
      const others = profile.psr.filter(one => one !== period.yr)
      return { ...profile, psr: on ? [...others, period.yr] : others }
    }
    return <PsrPanel {...props} period={period} working={working} onTicked={tick} />
  }
  // Whatever kind is left gets the plain list of employees.
  return period.k === 'bonus' ? <BonusPanel {...props} working={working} /> : <Roster working={working} />
}

const Waiting = (props: { error: string | undefined; retry(): void }) => (
  <SalaryPanelFrame title="Salary data">
    <NotLoaded {...props} rows={2} compact />
  </SalaryPanelFrame>
)

const NoProfiles = () => (
  <SalaryPanelFrame title="Employees" actions={<ProfilesButton />}>
    No employee profiles yet. Set them up once, and this task fills itself in from them.
  </SalaryPanelFrame>
)

const Roster = ({ working }: { working: PayProfile[] }) => (
  <SalaryPanelFrame title={`Employees (${working.length})`} actions={<ProfilesButton />}>
    <p>
      {plural(working.length, 'person', 'people')} · {formatTaka(sumOf(working, ({ total }) => total))} a
      month
    </p>
    <PanelPeople
      label="Employees"
      people={working}
      render={({ name, tin, total }) => (
        <span className="min-w-0 grow">
          <span className="block truncate text-foreground">{name}</span>
          <span className="num text-compact">
            {tin ? `TIN ${tin}` : 'No TIN'} · {formatTaka(total)} a month
          </span>
        </span>
      )}
    />
  </SalaryPanelFrame>
)
