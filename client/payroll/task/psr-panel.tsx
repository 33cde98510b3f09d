/*
 * Lists the working employees with a tick for whoever has proven their tax return for the income
 * year. A tick is saved first and then reported through onTicked, and the owner of the list
 * changes its copy and hands the new one down. Who is missing, who can be asked and the count in
 * the title are worked out from that list on each render, so they follow a tick without a state of
 * their own.
 */
import type { PayYear } from '../../../model/payroll/pay-year'
import type { TaskPayPeriod } from '../../../model/payroll/task-period'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { CheckCircle } from '../../ui/check-circle'
import { useStep } from '../../ui/form/use-saving'
import { openCertificate } from '../documents/open-pay-docs'
import { PanelPeople } from './panel-people'
import { ProfilesButton, SalaryPanelFrame, type SalaryTaskProps } from './salary-panel-frame'

interface PsrPanelProps extends Pick<SalaryTaskProps, 'onAsk'> {
  period: Extract<TaskPayPeriod, { k: 'psr' }>
  working: PayYear['emps']
  /**
   * Called after the service has accepted the tick, so the owner can change its list without
   * reading it again.
   */
  onTicked(id: string, on: boolean): void
}

/** Who has shown that they filed their tax return. */
export function PsrPanel({ period: { yr, fy }, working, onAsk, onTicked }: PsrPanelProps) {
  const { busy, step } = useStep()
  const { user } = useApp()
  // psr holds the years that a person has proven. With 10 working and 3 missing, the title says 7
  // of 10.
  const missing = working.filter(({ psr }) => !psr.includes(yr))
  // An empty array drops the person from the result. Any reach will do, app or email, but users
  // aren't asked for their own proof. With nobody left, the ask button isn't drawn.
  const reachable = missing.flatMap(({ person, reach }) => (reach && person !== user.id ? person : []))
  // The id names the step that is running. While busy isn't empty all the ticks are disabled, so a
  // second one can't start before the first is done.
  const tick = (id: string, on: boolean) =>
    step(
      id,
      async () => {
        // Must come before onTicked: when this call fails, the line after it doesn't run and the
        // list keeps showing what is saved.
        await rpc('legacy:apiPayPsr', id, yr, on, true)
        onTicked(id, on)
      },
      'Not saved',
    )
  return (
    <SalaryPanelFrame
      title={`Returns and PSR for income year ${yr} · ${working.length - missing.length} of ${working.length}`}
      actions={
        <>
          {onAsk && reachable.length > 0 && (
            <Button
              size="sm"
              onClick={() =>
                onAsk(
                  `Proof of return submission (PSR) for income year ${yr}`,
                  `Please upload the acknowledgement or PSR for your income tax return for ${yr}.`,
                  reachable,
                )
              }
            >
              Ask {plural(reachable.length, 'person', 'people')} for their PSR
            </Button>
          )}
          <ProfilesButton />
        </>
      }
    >
      <p>
        Tick each person once they give proof of filing (PSR). Their salary certificate shows what they were
        paid and the TDS deducted, for their return.
      </p>
      <PanelPeople
        label="Proofs of tax returns"
        people={working}
        render={({ id, name, tin, reach, psr }) => {
          // Decides the label, the mark and what a click sends, which is the opposite. The
          // certificate button beside it passes fy as its month, since a certificate is for the
          // year and not for the income year's label.
          const isGiven = psr.includes(yr)
          return (
            <>
              <button
                type="button"
                aria-pressed={isGiven}
                aria-label={`${isGiven ? 'Untick' : 'Tick'} ${name}`}
                disabled={busy !== ''}
                onClick={() => tick(id, !isGiven)}
                className="hit"
              >
                <CheckCircle checked={isGiven} outline tone="good" />
              </button>
              <span className="min-w-0 grow">
                <span className="block truncate text-foreground">{name}</span>
                <span className="text-compact">
                  {tin ? `TIN ${tin}` : 'No TIN in the profile'}
                  {reach !== 'app' && ' · not in the app'}
                </span>
              </span>
              <Button size="sm" variant="ghost" onClick={() => openCertificate({ id, name, month: fy })}>
                Certificate
              </Button>
            </>
          )
        }}
      />
    </SalaryPanelFrame>
  )
}
