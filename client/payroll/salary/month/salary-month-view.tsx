/*
 * Puts one month's salary sheet on a page: the pay of everybody, the eTDS files, and the dialogs
 * that act on the month. The month and its lines live in the salary store; this component keeps
 * only what is open or chosen on the screen. Without an answer it shows an error or the loading
 * state, and with one either an invitation to set up people or the steps and tabs. Child
 * components report through callbacks that set this state, and a finished approval, voiding or
 * reopening asks the store to refresh.
 */
import { Ellipsis } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { monthYear } from '../../../../model/dates'
import type { PayrollRun } from '../../../../model/payroll/payroll-run'
import { grossPay } from '../../../../model/payroll/salary-line'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { Loading } from '../../../ui/loading'
import { Page } from '../../../ui/page'
import { PageHeader } from '../../../ui/page-header'
import { MonthPicker } from '../../../ui/pickers/month-picker'
import { EmptyState, ErrorState } from '../../../ui/states'
import { Tabs } from '../../../ui/tabs'
import { TakeBackDialog } from '../../../undo'
import { ApprovePayrollDialog } from '../../run/approve-payroll-dialog'
import { PayHistoryDialog } from '../../run/pay-history-dialog'
import { PayrollRunBanner } from '../../run/payroll-run-banner'
import { VoidPayrollDialog } from '../../run/void-payroll-dialog'
import { SalaryLineEditor } from '../line/salary-line-editor'
import { PasteRowsSheet } from '../paste/paste-rows-sheet'
import { isWhole, moveToMonth, openMonth, refresh, useWholeSalary } from '../salary-store'
import { useSuggestedTax } from '../use-suggested-tax'
import { EtdsTab, peopleWithFiles } from './etds-tab'
import { MonthFooter } from './month-footer'
import { MonthSteps } from './month-steps'
import { PayTab } from './pay-tab'
import { statusLine } from './status-line'

/**
 * One value stands for whichever is open, so two of these can't be open together. The line editor
 * isn't among them: it follows `lineKey`.
 */
type Overlay = 'approve' | 'history' | 'reopen' | 'void' | 'paste'

/** One month's sheet: what everybody is paid, and the files for the tax office. */
export function SalaryMonthView({ back, onPeople }: { back: ReactNode; onPeople(): void }) {
  const salary = useWholeSalary()
  // An error takes the place of the sheet only while there is no answer. With an answer the sheet
  // stays on the page, even if `error` is set.
  const { month, answer, lines, error } = salary
  const suggestTax = useSuggestedTax()
  const [tab, setTab] = useState('pay')
  // Undefined while no line is open, which is also what closing the editor sets it back to.
  const [lineKey, setLineKey] = useState<string>()
  // Kept here because the footer changes it and the pay tab reads it. It also outlives a switch to
  // the files and back, which unmounts both.
  const [onlyToFix, setOnlyToFix] = useState(false)
  const [overlay, setOverlay] = useState<Overlay>()
  // May be missing even when the answer is there, so the banner and the menu test for it. The menu
  // also wants a status other than “none”.
  const run = answer?.run
  const name = monthYear(month)
  // everybody who works here has a profile, so the first month begins with people whose pay nobody has set
  const isEmpty = isWhole(salary) && !lines.length && !answer?.missing?.some(grossPay)
  const close = () => setOverlay(undefined)
  // The common ending of approving and voiding. Reopening doesn't use it, and only refreshes.
  const done = (message: string) => {
    close()
    toast.success(message)
    // Not awaited: the dialog closes and the message shows without waiting for the sheet to load
    // again.
    void refresh()
  }
  // The dialogs stand outside the checks on the answer and are told by `open` when to show. The
  // paste sheet also needs the whole salary, so the choice alone doesn't open it. Approval is
  // given the lines of the answer, not the store's working lines, and an empty list before there
  // is an answer. A count of 0 files becomes null, so the tab isn't handed a zero.
  return (
    <Page>
      {back}
      <PageHeader
        title={`${name} salary`}
        desc={statusLine(salary)}
        actions={
          <div className="flex items-center gap-2" data-tour="sal-pick">
            <MonthPicker value={month} onChange={moveToMonth} back={24} />
            {run && run.status !== 'none' && <MonthMenu month={name} run={run} onOpen={setOverlay} />}
          </div>
        }
      />
      {error && !answer && (
        <ErrorState title={`${name} didn't load`} error={error} retry={() => void openMonth(month)} />
      )}
      {!error && !answer && <Loading label={`Loading ${name}`} />}
      {answer && isEmpty && (
        <EmptyState
          title="Nobody is paid yet"
          body="Set up your people once, then every month fills itself in."
          action={<Button onClick={onPeople}>Set up people</Button>}
        />
      )}
      {answer && !isEmpty && (
        <>
          {run && <PayrollRunBanner run={run} onHistory={() => setOverlay('history')} />}
          <MonthSteps />
          <div data-tour="sal-tabs" className="my-5 w-fit max-w-full">
            <Tabs
              label="Pay or files"
              value={tab}
              onChange={setTab}
              tabs={[
                { id: 'pay', label: 'Pay' },
                { id: 'etds', label: 'eTDS files', count: peopleWithFiles(salary).length || null },
              ]}
            />
          </div>
          {tab === 'pay' ? (
            <PayTab
              onlyToFix={onlyToFix}
              onLine={setLineKey}
              onPaste={() => setOverlay('paste')}
              onPeople={onPeople}
            />
          ) : (
            <EtdsTab />
          )}
          {tab === 'pay' && lines.length > 0 && (
            <MonthFooter
              showsToFix={onlyToFix}
              onToFix={setOnlyToFix}
              onApprove={() => setOverlay('approve')}
              onReopen={() => setOverlay('reopen')}
            />
          )}
        </>
      )}
      <SalaryLineEditor lineKey={lineKey} onClose={() => setLineKey(undefined)} />
      <PasteRowsSheet open={isWhole(salary) && overlay === 'paste'} onClose={close} />
      <ApprovePayrollDialog
        open={overlay === 'approve'}
        month={month}
        run={run}
        lines={answer?.lines ?? []}
        suggestTax={line => suggestTax(line).m}
        onClose={close}
        onDone={done}
      />
      <PayHistoryDialog open={overlay === 'history'} month={month} onClose={close} />
      <VoidPayrollDialog
        open={overlay === 'void'}
        month={month}
        onClose={close}
        onDone={message => {
          // Closes, tells and starts a refresh, as after an approval. Opening the month again
          // comes on top of that, and is what voiding needs beyond it.
          done(message)
          // what was typed was about the lines that are void now
          void openMonth(month)
        }}
      />
      <TakeBackDialog
        kind="payroll.approval"
        id={month}
        open={overlay === 'reopen'}
        label={`Reopen ${name}`}
        onClose={close}
        onDone={() => void refresh()}
      />
    </Page>
  )
}

interface MonthMenuProps {
  /**
   * The month as written in the page title, for the button's label; the dialogs get the store's
   * own value instead.
   */
  month: string
  run: PayrollRun
  /**
   * Called from here with history, reopen or void; approving and pasting are opened from the
   * footer and the pay tab.
   */
  onOpen(overlay: Overlay): void
}

/**
 * History is offered for whatever run is given, while reopening and voiding depend on `can`. The
 * separator belongs to the void item, so no line is left dangling at the end where voiding isn't
 * allowed.
 */
const MonthMenu = ({ month, run: { can }, onOpen }: MonthMenuProps) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="ghost" size="icon" aria-label={`More for ${month}`}>
        <Ellipsis />
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={() => onOpen('history')}>History</DropdownMenuItem>
      {can.reopen && (
        <DropdownMenuItem onSelect={() => onOpen('reopen')}>Reopen with a reason</DropdownMenuItem>
      )}
      {can.void && (
        <>
          <DropdownMenuSeparator />
          <DropdownMenuItem className="text-bad" onSelect={() => onOpen('void')}>
            Void this month
          </DropdownMenuItem>
        </>
      )}
    </DropdownMenuContent>
  </DropdownMenu>
)
