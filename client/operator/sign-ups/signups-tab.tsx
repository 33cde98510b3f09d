/*
 * Builds the sign-ups tab from two sources. The overview, passed in, feeds the mode card, the
 * email meter, the approval queue and the newest companies. The figures in between are loaded here
 * for the picked dates. Picking other dates therefore changes the trends and the chart, but
 * neither the queue nor the list of companies.
 */
import { useState } from 'react'
import type { OpsOverview } from '../../../model/operator/methods'
import { rangeFromPreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { ErrorState } from '../../ui/states'
import type { CompanyActions } from '../companies/use-company-actions'
import { SIGNUP_MODES } from '../sign-up-modes'
import { ApprovalQueue } from './approval-queue'
import { EmailMeter } from './email-meter'
import { NewCompaniesChart } from './new-companies-chart'
import { NewestCompanies } from './newest-companies'
import { SignupTrends } from './signup-trends'

interface SignupsTabProps {
  overview: OpsOverview
  /**
   * The queue and the newest list get the same actions, so a running one disables the approval
   * buttons in both.
   */
  actions: CompanyActions
  onOpen(id: string): void
  /**
   * Serves both the mode card's Change button and the meter's Limits link.
   */
  onRules(): void
}

export function SignupsTab({ overview, actions, onOpen, onRules }: SignupsTabProps) {
  // Given as a function, so the starting range is worked out once and not on every render.
  const [dates, setDates] = useState(() => rangeFromPreset('7d'))
  // The dates are the dependency: a new range asks for new figures. The load function can be named
  // before it is written, as function declarations are hoisted.
  const { data: shown, error, reload } = useLoaded(load, [dates], { live: false })
  // Taken from the overview, so the queue and the badge count companies that wait whenever they
  // signed up, also outside the picked dates.
  const waiting = overview.companies.filter(({ status }) => status === 'pending')

  /** With their days, as the figures of the last ones stay until these are there. */
  async function load() {
    const { from, to } = dates
    // Dates and figures travel as one value. The cards below read the dates from here and not from
    // the picker, so after a new pick the old figures don't stand under the new heading.
    return { dates, stats: await rpc('ops.signups', { from, to }) }
  }
  // Of the error, the loading card and the figures, exactly one is rendered. The first two need
  // shown to be empty, so figures that are there stay on the page while others load.
  return (
    <div className="grid grid-cols-1 gap-6 [&>section]:mb-0">
      <ModeCard overview={overview} onChange={onRules} />
      <EmailMeter mail={overview.mail} onLimits={onRules} />
      {waiting.length > 0 && <ApprovalQueue companies={waiting} actions={actions} />}
      <div className="flex flex-wrap items-center gap-3">
        <h2 className="mr-auto font-semibold text-base">How sign-ups are going</h2>
        <DateRangePicker label="Signed up" presets={PRESETS} value={dates} onChange={setDates} />
      </div>
      {!shown && error && <ErrorState compact error={error} retry={reload} />}
      {!shown && !error && (
        <Card className="grid h-65 place-items-center">
          <Loading />
        </Card>
      )}
      {shown && (
        <>
          <SignupTrends {...shown} waiting={waiting.length} />
          <NewCompaniesChart daily={shown.stats.daily} dates={shown.dates} />
        </>
      )}
      <NewestCompanies companies={overview.companies} actions={actions} onOpen={onOpen} />
    </div>
  )
}

/**
 * The ranges offered by the picker. It can stand below the component because it is read only on
 * render, when the module has already run.
 */
const PRESETS = ['today', 'week', 'lastweek', '7d', '30d', 'month', 'lastmonth', '90d', 'quarter', 'fy']

/**
 * Says in one line how sign-up stands now, from the saved mode and today's mail.
 */
function ModeCard({ overview: { signupMode, mail }, onChange }: { overview: OpsOverview; onChange(): void }) {
  const { label, line } = SIGNUP_MODES[signupMode]
  // A pause matters only where sign-up is possible at all. In closed mode, the promise that
  // companies can sign up again tomorrow would be wrong, so the mode's own line stays.
  const isPaused = mail.paused && signupMode !== 'closed'
  return (
    <Card className="flex items-center gap-4 p-4">
      <div className="min-w-0 grow">
        <p className="font-medium">
          Sign-up is {label.toLowerCase()}
          {isPaused && <span className="text-warn"> · paused for today</span>}
        </p>
        <p className="text-compact text-muted">
          {isPaused
            ? `Today's emails reached ${mail.pauseAt}, so new companies can sign up again tomorrow (UTC). Teams still get their codes.`
            : line}
        </p>
      </div>
      <Button size="sm" variant="outline" onClick={onChange}>
        Change
      </Button>
    </Card>
  )
}
