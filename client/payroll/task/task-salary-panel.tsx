import { monthLater } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import type { PayYear } from '../../../model/payroll/pay-year'
import { yearInWords } from '../../../model/payroll/short-names'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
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
  const period = taskPayPeriod(props.task, props.today)
  return period ? (
    <>
      <Loaded {...props} period={period} />
      <PayDocsOverlay />
    </>
  ) : null
}

function Loaded({ period, ...props }: SalaryTaskProps & { period: TaskPayPeriod }) {
  const july = julyOf(period, props.today)
  const { data, setData, error, reload } = useLoaded(async (): Promise<PayYear> => {
    const asked = rpc('legacy:apiPayYear', july, undefined, monthsOf(period), true)
    const [year, emps] = await Promise.all([asked, readProfiles()])
    return { ...yearInWords(year), emps }
  }, [july])
  if (!data)
    return (
      <SalaryPanelFrame title="Salary data">
        <NotLoaded error={error} retry={reload} rows={2} compact />
      </SalaryPanelFrame>
    )
  const working = data.emps.filter(({ status }) => status !== 'Left')
  if (!working.length && !data.rows.length)
    return (
      <SalaryPanelFrame title="Employees" actions={<ProfilesButton />}>
        No employee profiles yet. Set them up once, and this task fills itself in from them.
      </SalaryPanelFrame>
    )
  const shared = { ...props, year: data, working }
  if (period.k === 'month') return <MonthPanel {...shared} period={period} />
  if (period.k === 'quarter') return <QuarterPanel {...shared} period={period} />
  if (period.k === 'year') return <YearPanel {...shared} period={period} />
  if (period.k === 'psr') {
    const tick = (id: string, on: boolean) =>
      setData(
        year => year && { ...year, emps: year.emps.map(one => (one.id === id ? ticked(one, on) : one)) },
      )
    const ticked = (profile: PayProfile, on: boolean) => {
      const others = profile.psr.filter(one => one !== period.yr)
      return { ...profile, psr: on ? [...others, period.yr] : others }
    }
    return <PsrPanel {...shared} period={period} onTicked={tick} />
  }
  return period.k === 'bonus' ? <BonusPanel {...shared} /> : <Roster working={working} />
}

function julyOf(period: TaskPayPeriod, today: string) {
  if (period.k === 'month') return fyStartMonth(period.m)
  if (period.k === 'quarter') return fyStartMonth(period.ms[0] as string)
  if (period.k === 'year' || period.k === 'psr') return period.fy
  return fyStartMonth(monthLater(today, -1))
}

/** Tens of thousands of rows make a year. */
function monthsOf(period: TaskPayPeriod) {
  if (period.k === 'month') return [period.m]
  if (period.k === 'quarter') return period.ms
  return period.k === 'year' ? undefined : []
}

const Roster = ({ working }: { working: PayYear['emps'] }) => (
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
