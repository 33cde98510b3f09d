/*
 * Shows the VAT figures of one tax period, with downloads, and the tax rules underneath. TaxPage
 * loads the list of periods and decides which one is shown; PeriodSummary then loads that period's
 * summary and spreads it over the sections below. The choice travels as a key: the select calls
 * onPick, TaxPage finds the period again and passes it down to both the summary and the downloads.
 * The sections with entries to open share one EntrySheet, which PeriodSummary opens by entry id.
 */
import { Download } from 'lucide-react'
import { useState } from 'react'
import { shortDate, todayBd } from '../../../model/dates'
import { NO_RETURN, type TaxPeriod, type TaxSummary } from '../../../model/money/tax'
import { useApp } from '../../core/app-context'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { NativeSelect } from '../../ui/form/native-select'
import { useStep } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EntrySheet } from '../entry/entry-sheet'
import { MoneySection } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { KeptByCustomers } from './kept-by-customers'
import { TaxDocumentGroups } from './tax-documents'
import { TaxRulesSection } from './tax-rules-section'
import { TaxTotals } from './tax-totals'
import { Deposits, Withholding } from './withholding'

/** What goes on a VAT return, and what the company keeps for the government. */
export function TaxPage() {
  const {
    data: periods,
    error,
    reload,
  } = useLoaded(() => rpc('acc.taxperiods.list'), [], {
    seenAs: 'money:tax:periods',
  })
  // Only the key is kept, not the period itself, so a reloaded list supplies the current object. A
  // key that is no longer in the list falls back to the default below.
  const [picked, setPicked] = useState<string>()
  // the running one comes first: the return of the one before is due
  const items = periods?.items ?? []
  // Before anything is picked no key matches, so the second item is shown. A list of one gives its
  // only item, and an empty list gives undefined, which leaves out both the downloads and the
  // summary.
  const period = items.find(({ key }) => key === picked) ?? items[1] ?? items[0]
  return (
    <MoneySection page="money.tax">
      <Page>
        <PageHeader
          title={translate('tax.title')}
          desc={translate('tax.desc')}
          actions={period && <Downloads period={period} />}
        />
        <SetupNotice />
        {!periods && <NotLoaded error={error} retry={reload} rows={8} label="Adding up VAT" />}
        {period && <PeriodSummary period={period} items={items} onPick={setPicked} />}
        {periods && <TaxRulesSection />}
      </Page>
    </MoneySection>
  )
}

/**
 * Takes its dates from the same period as the summary on screen, so the files are asked for with
 * the same from and to.
 */
function Downloads({ period: { from, to } }: { period: TaxPeriod }) {
  const { user, go } = useApp()
  // Both download buttons look at this one busy value, so while one file is being made the other
  // can't be started either.
  const { busy, step } = useStep()
  // Calling save only builds the click handler; the request goes out when the button is pressed.
  // Without the second arrow both downloads would start on every render.
  const save = (method: 'acc.tax.pdf' | 'acc.tax.export') => () =>
    step(method, async () => downloadFileData(await rpc(method, from, to)))
  return (
    <>
      {Boolean(user.compliance?.length) && (
        <Button variant="outline" onClick={() => go('compliance.vat')}>
          VAT registers
        </Button>
      )}
      <Button variant="outline" disabled={Boolean(busy)} onClick={save('acc.tax.pdf')}>
        <Download />
        {translate('tax.pdf')}
      </Button>
      <Button
        variant="outline"
        data-tour="tax-export"
        disabled={Boolean(busy)}
        onClick={save('acc.tax.export')}
      >
        <Download />
        {translate('tax.export')}
      </Button>
    </>
  )
}

interface PeriodSummaryProps {
  period: TaxPeriod
  items: TaxPeriod[]
  onPick(key: string): void
}

function PeriodSummary({ period, items, onPick }: PeriodSummaryProps) {
  const { key, from, to } = period
  // The answer carries the key it was asked for, because after a change of period the data at hand
  // can still belong to the previous one. The check on data.key below depends on this pairing.
  const { data, error, reload } = useLoaded(
    async () => ({ key, summary: await rpc('acc.tax.summary', from, to) }),
    [key],
    { seenAs: `money:tax:${key}` },
  )
  // Holds the id of the entry on view, set by the document groups, the withholding rows and the
  // deposits alike. Undefined means that no entry is open.
  const [entry, setEntry] = useState<string>()
  // the figures of another period never stand under this one's name
  const summary = data?.key === key ? data.summary : undefined
  // The select lists the periods in reverse, through toReversed, which makes a copy. Reversing
  // items in place would change the array TaxPage reads and with it the default, which counts on
  // the running period being first. The totals appear only for a period with a due date, since the
  // others have no return to file.
  return (
    <>
      <div data-tour="tax-period" className="mb-6 flex flex-wrap items-end gap-x-4 gap-y-2">
        <div className="min-w-52">
          <Field label={translate('tax.period')}>
            <NativeSelect value={key} onChange={onPick}>
              {items.toReversed().map(({ key, label }) => (
                <option key={key} value={key}>
                  {label}
                </option>
              ))}
            </NativeSelect>
          </Field>
        </div>
        <Due period={period} summary={summary} />
      </div>
      {!summary && <NotLoaded error={error} retry={reload} rows={8} label="Adding up VAT" />}
      {summary && (
        <div data-vexo-money="" className="grid grid-cols-1 gap-8">
          <NoteBox>
            <strong>
              These are working figures from your entries.
              {period.due && ' Check them before you file the return.'}
            </strong>{' '}
            {summary.unverified > 0 &&
              (summary.unverified === 1
                ? 'This summary uses 1 rule not yet checked by an accountant.'
                : translate('tax.unverifiedUsed', { n: summary.unverified }))}
          </NoteBox>
          {period.due && <TaxTotals totals={summary.totals} />}
          <TaxDocumentGroups documents={summary.documents} onEntry={setEntry} />
          <Withholding groups={summary.withholding} onEntry={setEntry} />
          <KeptByCustomers customers={summary.kept_by_customers} />
          <Deposits deposits={summary.deposits} onEntry={setEntry} />
        </div>
      )}
      <EntrySheet id={entry} onClose={() => setEntry(undefined)} />
    </>
  )
}

function Due({ period: { from, to, due }, summary }: { period: TaxPeriod; summary: TaxSummary | undefined }) {
  // While the summary is loading both amounts count as 0, so the line can't say late before the
  // figures are there.
  const { net_p = 0, vat_deposited_p = 0 } = summary?.totals ?? {}
  // The dates are compared as text, which works only while both are written year first. The due
  // day itself is not late yet. Past it, a net_p of 50000 with 0 deposited is late, but any
  // deposit above 0 ends that, even one smaller than the net, and so does a net of 0 or less.
  const isLate = due && due < todayBd() && net_p > 0 && vat_deposited_p <= 0
  return (
    <p className="pb-2 text-muted text-sm">
      {shortDate(from)} – {shortDate(to)} ·{' '}
      {isLate ? (
        <span className="text-bad">
          Late: the return was due {shortDate(due)} and nothing is deposited yet
        </span>
      ) : due ? (
        translate('tax.due', { d: shortDate(due) })
      ) : (
        NO_RETURN
      )}
    </p>
  )
}
