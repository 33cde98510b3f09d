/*
 * Shows one person's commission over a chosen range of months. The range picked in the header
 * decides what is loaded, the report is searched for the person, and `Earned` draws the totals and
 * a row for each month. Someone else's card disappears when the report doesn't let the viewer see
 * that person. The rules behind the tip are worded from the same report.
 */
import { useState } from 'react'
import { monthAbbr } from '../../../model/dates'
import type { CommissionOf, CommissionReport } from '../../../model/leads/commission'
import { formatTaka } from '../../../model/money-text'
import { pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { AnimatedCount } from '../../ui/animated-number'
import { InfoTip } from '../../ui/info-tip'
import { Card } from '../../ui/layout'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { Spinner } from '../../ui/spinner'
import { useLeads } from '../data/leads-data'
import { CommissionMonth } from './commission-month'
import { COMMISSION_MONTHS, type CommissionMonths, commissionMonths } from './commission-months'

/**
 * The options appear in this order. `as const` keeps the ids as exact values, so each can look up
 * its label in COMMISSION_MONTHS.
 */
const WINDOWS = (['3', '6', '12', 'fy', 'lastfy'] as const).map(id => ({ id, label: COMMISSION_MONTHS[id] }))

/** What a seller earned with their customers, month by month, and what was taken back. */
export function CommissionCard({ title, person }: { title: string; person: string }) {
  const { me } = useLeads()
  const [window, setWindow] = useState<CommissionMonths>('6')
  const months = commissionMonths(window)
  // Names the range by its two ends. It makes a new range load again, and as the key of `Earned`
  // it also closes the month that was open in the old one.
  const key = `${months.from}.${months.to}`
  const { data, error } = useLoaded(() => rpc('leads.commission', months), [key], {
    seenAs: `leads.commission.${key}`,
  })
  const isOwn = person === me.id
  // Somebody's own card always stays. Another person's needs `everyone` or a place in `visible`,
  // which is known only after loading, so until then the heading and spinner show.
  if (data && !isOwn && !data.everyone && !data.visible.includes(person)) return null
  // Undefined when the report has no entry for the person, which leads to the text about no paying
  // customers yet.
  const earned = data?.people.find(({ id }) => id === person)
  return (
    <section>
      <header className="mb-3 flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
        <h2 className="flex items-center gap-1 font-semibold text-base">
          {title}
          {data && <InfoTip>{rulesText(data)}</InfoTip>}
        </h2>
        <FilterPicker
          label="Months"
          value={window}
          options={WINDOWS}
          onChange={id => setWindow(id as CommissionMonths)}
        />
      </header>
      {!data && !error && (
        <p role="status" className="flex items-center gap-2 py-6 text-muted">
          <Spinner /> Loading…
        </p>
      )}
      {error && (
        <p role="alert" className="text-bad">
          {error || 'Couldn’t load commission.'}
        </p>
      )}
      {data && !earned && (
        <p className="text-muted">
          No paying customers yet.{isOwn && ' Commission shows here from your first sale.'}
        </p>
      )}
      {data && earned && <Earned key={key} report={data} earned={earned} window={window} />}
    </section>
  )
}

/**
 * Schemes override the rest, so `mode` and `clawbackDays` go unread with them. Otherwise two
 * sentences are joined: 'recurring' with 60 days reads 'Earned every month a customer keeps
 * paying. Taken back if they cancel within 60 days.'
 */
function rulesText({ mode, clawbackDays, bySchemes }: CommissionReport) {
  if (bySchemes) return 'Worked out by the schemes in Incentives, as each statement shows it.'
  const when =
    mode === 'recurring'
      ? 'Earned every month a customer keeps paying.'
      : 'Earned once, at the first payment.'
  return clawbackDays > 0
    ? `${when} Taken back if they cancel within ${clawbackDays} days.`
    : `${when} Kept for every month the customer paid.`
}

interface EarnedProps {
  report: CommissionReport
  earned: CommissionOf
  window: CommissionMonths
}

function Earned({ report: { months, notes }, earned, window }: EarnedProps) {
  // Holds a single month, so opening one closes another, and pressing the open one closes it.
  const [opened, setOpened] = useState<string>()
  // Relies on the report listing its months from oldest to newest; the rows below are reversed for
  // the same reason, to put the newest on top.
  const newest = months.at(-1) ?? ''
  // The largest month, given to each row as a common measure. The 1 keeps it above zero: 1200, 0
  // and 3000 give 3000, while nothing but zeros gives 1.
  const most = Math.max(1, ...Object.values(earned.months).map(month => month.earned))
  const figure = (label: string, amount: number) => (
    <div>
      <p className="text-compact text-muted">{label}</p>
      <p className="num font-semibold text-xl">
        <AnimatedCount value={amount} format={formatTaka} once={`commission:${label}`} />
      </p>
    </div>
  )
  // A month missing from the person's entry counts as 0 in the first figure. Of the customers
  // without a price all are counted but three at most are listed: five notes give the number 5,
  // three texts and an ellipsis.
  return (
    <>
      <Card tour="commission">
        <div data-vexo-money="">
          <div className="flex flex-wrap gap-x-10 gap-y-3 p-4">
            {figure(
              `${monthText(newest)}${window === 'lastfy' ? '' : ' so far'}`,
              earned.months[newest]?.net ?? 0,
            )}
            {figure(COMMISSION_MONTHS[window], earned.total)}
          </div>
          {months.toReversed().map(month => (
            <CommissionMonth
              key={month}
              name={monthText(month)}
              month={earned.months[month]}
              most={most}
              isOpen={opened === month}
              onToggle={() => setOpened(opened === month ? undefined : month)}
            />
          ))}
        </div>
      </Card>
      {notes.length > 0 && (
        <p className="mt-2 text-compact text-muted">
          {notes.length} {pluralWord(notes.length, 'customer')} could not be priced:{' '}
          {notes.slice(0, 3).join('; ')}
          {notes.length > 3 && '…'}
        </p>
      )}
    </>
  )
}

/**
 * Expects the year in the first four characters: '2026-03' gives the short name of the month
 * followed by 2026.
 */
const monthText = (month: string) => `${monthAbbr(month)} ${month.slice(0, 4)}`
