/*
 * Draws the money settings page from one loaded setup record: its dates, the remaining setup
 * steps, the commission account and the exchange rates. The record decides between a loading or
 * error view, the full page, and a note that Money is off. The dates card and the finish block get
 * the record as a prop, so they can rely on it being there and switched on. The dates card also
 * opens the dialog that corrects the dates.
 */
import { useState } from 'react'
import { MONTH_NAMES, shortDate } from '../../../model/dates'
import type { SetupState } from '../../../model/money/setup'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { TitledCard } from '../../ui/titled-card'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { useSetup } from '../kit/use-setup'
import { CommissionAccountSection } from './commission-account-section'
import { CorrectDatesDialog } from './correct-dates-dialog'
import { ExchangeRatesSection } from './exchange-rates-section'
import { FinishSetupBlock } from './finish-setup-block'

/** The dates of the books, what is left of their setup, and exchange rates. */
export function MoneySettingsPage() {
  const { go } = useApp()
  const { owner, finance } = useMoneyRights()
  const { data: setup, error, reload } = useSetup()
  // The three conditions exclude one another: no record yet, a record that is on, a record that is
  // off. Testing setup before !setup.on keeps the switch-on hint from showing during loading.
  return (
    <MoneySection page="money.settings">
      <Page width="read">
        <PageHeader
          title="Money settings"
          desc="The dates your books keep, setup, and the exchange rates foreign amounts convert at."
        />
        {!setup && <NotLoaded error={error} retry={reload} rows={6} label="Opening settings" />}
        {setup?.on && (
          <div className="grid grid-cols-1 gap-6">
            <SetupNotice inSettings />
            <Dates setup={setup} />
            <FinishSetupBlock setup={setup} />
            {finance && <CommissionAccountSection paidFrom={setup.incentives_paid_from} />}
            <ExchangeRatesSection />
          </div>
        )}
        {setup && !setup.on && (
          <p className="text-muted text-sm">
            Money isn't switched on yet.{' '}
            {owner ? (
              <LinkButton onClick={() => go('money.home')}>Switch it on</LinkButton>
            ) : (
              'An owner does that in Money › Overview.'
            )}
          </p>
        )}
      </Page>
    </MoneySection>
  )
}

function Dates({ setup }: { setup: SetupState }) {
  const { owner } = useMoneyRights()
  const [correcting, setCorrecting] = useState(false)
  // The default of 7 applies just when fy_start is undefined. Months count from 1 here.
  const {
    state,
    books_from,
    first_from,
    first_to,
    days_in_setup,
    rebase_until,
    rebase_days_left,
    fy_start = 7,
    turns,
  } = setup
  const isOpen = state === 'setup'
  // The labels double as React keys, so they must differ. For the month, the last entry of turns
  // goes before fy_start, and an empty or absent turns falls back to it. The list of names counts
  // from 0, so month 7 reads index 6.
  const facts = [
    ['Books start', shortDate(books_from)],
    ['First financial year', `${shortDate(first_from)} to ${shortDate(first_to)}`],
    ['Later years start in', MONTH_NAMES[(turns?.at(-1)?.fy_start ?? fy_start) - 1]],
    ['Setup', isOpen ? `In setup, day ${days_in_setup}` : 'Finished: the dates are final'],
    [
      'Dates can be corrected until',
      isOpen ? `${shortDate(rebase_until)} (${rebase_days_left} days left)` : 'Not any more',
    ],
  ]
  // Correcting needs an unfinished setup, an owner and more than 0 days left. At 0 days the date
  // is still listed but the button is gone.
  return (
    <div data-tour="set-dates">
      <TitledCard title="Dates">
        <dl className="grid gap-4 sm:grid-cols-2">
          {facts.map(([label, value]) => (
            <div key={label}>
              <dt className="text-compact text-muted">{label}</dt>
              <dd className="text-sm">{value}</dd>
            </div>
          ))}
        </dl>
        {isOpen && owner && rebase_days_left > 0 && (
          <Button variant="outline" size="sm" className="mt-4" onClick={() => setCorrecting(true)}>
            Correct the dates
          </Button>
        )}
        <CorrectDatesDialog setup={setup} open={correcting} onClose={() => setCorrecting(false)} />
      </TitledCard>
    </div>
  )
}
