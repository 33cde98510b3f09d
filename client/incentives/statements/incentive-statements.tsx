/*
 * Loads one month's statements and offers every step that can be taken on them. `useByMonth` holds
 * the chosen month and its data, and the toolbar, tiles, list and dialog all draw from that data.
 * A button sets `step`, which opens the matching dialog; the month returned by a finished step
 * goes to `show`, so the page has the new state without asking again. Until there is data, a
 * placeholder with a retry takes its place.
 */
import './tour'
import { useState } from 'react'
import { dayOfMoment, monthLater, monthYear, shortDay } from '../../../model/dates'
import { hasEarned, type IncentiveMonth } from '../../../model/incentives/statement'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { DialogFor } from '../../ui/dialog-for'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { MonthToolbar } from '../month-toolbar'
import { currentMonthBd, useByMonth } from '../use-by-month'
import { MonthActions } from './month-actions'
import type { MonthStep } from './month-step'
import { MonthStepDialog } from './month-step-dialog'
import { monthTable } from './month-table'
import { MonthTiles } from './month-tiles'
import { PayWithSalary } from './pay-with-salary'
import { PeopleOfMonth } from './people-of-month'

/** A month's statements, from the check of what everybody earned to the last transfer. */
export function IncentiveStatements({ params }: PageProps) {
  // `data` can be missing, so whatever reads it is guarded. `isStale` marks the content as busy,
  // which also fades it. With December as the current month, the usual month is November.
  const { month, setMonth, data, isStale, show, error, reload } = useByMonth({
    keptAs: 'inc.statements.month',
    asked: params.month,
    // the one that usually waits for its approval
    usual: monthLater(currentMonthBd(), -1),
    load: month => rpc('inc.statements', month),
  })
  // Undefined means no dialog. The header's buttons and the list of people both set it, and
  // closing clears it.
  const [step, setStep] = useState<MonthStep>()
  // The salary choice appears only for a locked month with a total above zero, and only to
  // somebody who can approve.
  return (
    <Page>
      <PageHeader
        title="Statements"
        desc="What each person earned. Approve after the month ends."
        actions={data?.canApprove && <MonthActions month={data} onStep={setStep} />}
      />
      <MonthToolbar
        month={month}
        onMonth={setMonth}
        tour="stm-month"
        end={data && <Downloads month={data} />}
      >
        {data && <MonthBadge month={data} />}
        {data?.locked && data.canApprove && data.total > 0 && <PayWithSalary month={data} onDone={show} />}
      </MonthToolbar>
      {data ? (
        <div aria-busy={isStale} className="transition-opacity aria-busy:opacity-60">
          <WhoApproves month={data} />
          <MonthTiles month={data} />
          {data.people.length ? (
            <PeopleOfMonth month={data} onStep={setStep} />
          ) : (
            <EmptyState
              title="Nobody earned anything"
              body={`No scheme paid anyone in ${monthYear(data.month)}.`}
            />
          )}
          <DialogFor value={step}>
            {(step, open) => (
              <MonthStepDialog
                step={step}
                month={data}
                open={open}
                onClose={() => setStep(undefined)}
                onDone={show}
              />
            )}
          </DialogFor>
        </div>
      ) : (
        <NotLoaded rows={6} label="Working out statements" error={error} retry={reload} />
      )}
    </Page>
  )
}

/**
 * An unlocked month has three wordings: still running before its end, and after it either ready to
 * approve or, if nobody earned, nothing to approve. A locked one names the approver and the day,
 * leaving out whichever is empty.
 */
function MonthBadge({ month: { locked, ended, people, approvedBy, approvedAt } }: { month: IncentiveMonth }) {
  if (!locked)
    return (
      <Badge>
        {!ended ? 'Still running' : people.some(hasEarned) ? 'Open, ready to approve' : 'Nothing to approve'}
      </Badge>
    )
  const day = shortDay(dayOfMoment(approvedAt))
  return (
    <Badge tone="info">
      Approved{approvedBy && ` by ${approvedBy}`}
      {day && ` · ${day}`}
    </Badge>
  )
}

/** Nobody decides on their own pay, as long as another owner can. */
function WhoApproves({ month }: { month: IncentiveMonth }) {
  const { role } = useApp()
  // The note about a lone approval comes first and is shown to any role. The other one is for an
  // owner who can't approve a month that has ended. If neither fits, the text is false and nothing
  // is drawn.
  const { locked, ended, canApprove, approvedBy, approvedAlone } = month
  const text =
    locked && approvedAlone
      ? `Every owner earned something in this month, ${approvedBy} too.`
      : role === 'owner' &&
        ended &&
        !canApprove &&
        'You earned something in this month, so another owner decides on it.'
  return text && <p className="mb-4 text-muted text-sm">{text}</p>
}

/**
 * Both downloads build their rows with `monthTable` when clicked, so they have the same columns.
 * The PDF also says whether the month is approved, which the CSV's name, such as
 * `incentives-2026-11`, doesn't.
 */
function Downloads({ month }: { month: IncentiveMonth }) {
  return (
    <span data-tour="stm-download">
      <DownloadButtons
        onClick={() => downloadCsv(`incentives-${month.month}`, monthTable(month))}
        pdf={() =>
          exportPdf('incentives.month', monthTable(month), {
            to: month.month,
            subtitle: month.locked ? 'Approved' : 'Not approved yet',
          })
        }
      />
    </span>
  )
}
