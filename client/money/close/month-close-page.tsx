/*
 * Lays out the month-end page: a rail of months, the evidence strip and the close view of one
 * month. The month shown comes from the route, or else from the one that was next when the list
 * first loaded. Rights decide what else appears: finance brings the checks and the failed
 * postings, and records brings the journal dialog. Check results live in the page's state, so they
 * stay in view until they are closed or the checks run again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { BooksCheck } from '../../../model/money/close'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { EvidenceStrip } from '../kit/evidence-strip'
import { MoneySection, useMoneyRights } from '../kit/money-section'
import { SetupNotice } from '../kit/setup-notice'
import { BooksChecksResult } from './books-checks-result'
import { CloseMonthRail } from './close-month-rail'
import { FailedPostingsBanner } from './failed-postings-banner'
import { ManualJournalDialog } from './manual-journal-dialog'
import { MonthCloseView } from './month-close-view'

/** Where a company closes its books, one month after another. */
export function MonthClosePage({ params: { id } }: PageProps) {
  const { records, finance } = useMoneyRights()
  const { data: list, error, reload } = useLoaded(() => rpc('acc.close.list'), [], { seenAs: 'money:months' })
  const [writing, setWriting] = useState(false)
  // Undefined means no results to show, either because no check has run or because the panel was
  // closed.
  const [results, setResults] = useState<BooksCheck[]>()
  const { busy, step } = useStep()
  // the month that was next as the page opened stays on it once it's closed
  const [first, setFirst] = useState('')
  // Setting state during render is allowed here because the test on first makes it happen once;
  // React then renders again with the value before showing anything. If November is next on
  // opening and a later load names December, first stays at November.
  if (!first && list?.next) setFirst(list.next)
  // The route wins over the remembered month. With neither, a loaded list leads to the empty state
  // below.
  const month = id || first
  // The results are stored whether or not the checks pass; ok only picks the message. If the call
  // throws, the earlier results stay on the page.
  const runChecks = () =>
    step('checks', async () => {
      const { ok, results } = await rpc('acc.monitors.run')
      setResults(results)
      if (ok) toast.success('Every check on the books passes.')
      else toast.warning('Some checks found something. Each is listed on this page.')
    })
  // The key on MonthCloseView makes React build it anew for each month, so state held for one
  // month can't leak into the next. FailedPostingsBanner is mounted only for finance, which keeps
  // others from asking for its summary at all.
  return (
    <MoneySection page="money.close">
      <Page>
        <PageHeader
          title={translate('close.titleNone')}
          desc={translate('close.desc')}
          actions={
            <>
              {finance && (
                <Button variant="outline" disabled={Boolean(busy)} onClick={runChecks}>
                  {busy ? 'Checking…' : 'Run the checks now'}
                </Button>
              )}
              {records && (
                <Button variant="outline" onClick={() => setWriting(true)}>
                  New journal
                </Button>
              )}
            </>
          }
        />
        <SetupNotice />
        {results && <BooksChecksResult results={results} onClose={() => setResults(undefined)} />}
        {finance && <FailedPostingsBanner />}
        {!list && <NotLoaded error={error} retry={reload} rows={6} label="Opening month-end" />}
        {list && !month && (
          <EmptyState title="No months yet" body="They show here once an owner has switched Money on." />
        )}
        {list && month && (
          <>
            <Card className="mb-4 px-3 py-2" tour="close-months">
              <CloseMonthRail months={list.months} shown={month} />
            </Card>
            <EvidenceStrip scope="close" className="mb-4" />
            <MonthCloseView key={month} id={month} />
          </>
        )}
        <ManualJournalDialog open={writing} onClose={() => setWriting(false)} />
      </Page>
    </MoneySection>
  )
}
