/*
 * Chooses which view of Salary is on the screen, once the person is known to have access. The
 * address names a view, and `view` may open another over it; closing returns to the one that the
 * address named. The month itself lives in the store, so going from view to view keeps it along
 * with unsaved changes.
 */
import { ChevronLeft } from 'lucide-react'
import { useLayoutEffect, useState } from 'react'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { PagePart } from '../../ui/entry-key'
import { hasUnsavedChanges, mayLeave } from '../../ui/leave-guard'
import { MessagePage } from '../../ui/message-page'
import { Page } from '../../ui/page'
import { usePartTour } from '../../ui/tours'
import { usePickedAgain } from '../../ui/use-picked-again'
import { PayBrandScreen } from '../documents/pay-brand-screen'
import { PayDocsOverlay } from '../documents/pay-docs-overlay'
import { SalaryPeopleView } from '../people/salary-people-view'
import { SalaryMonthView } from './month/salary-month-view'
import { SalaryHome, type SalaryView } from './salary-home'
import { moveToMonth } from './salary-store'
import { NO_ACCESS_TOUR, SALARY_TOURS } from './tours'

/** What people are paid, month by month. */
export function SalaryPage({ params }: PageProps) {
  const { user } = useApp()
  // Decided before Views is mounted, so without access no view subscribes to the store and no
  // month is asked for. Two components also let each call its own hooks without a condition around
  // them.
  if (!user.compliance?.includes('payroll')) return <NoAccess />
  return <Views params={params} />
}

function NoAccess() {
  const { go } = useApp()
  usePartTour(NO_ACCESS_TOUR)
  return (
    <Page width="read">
      <MessagePage
        title="Salary"
        body="You don't have access to Salary. Pay and tax are private: only owners and people given “Salary” can open it."
        action={
          <Button data-tour="sal-ask" onClick={() => go('compliance.overview', { access: '1' })}>
            Ask for access
          </Button>
        }
      />
    </Page>
  )
}

function Views({ params }: Pick<PageProps, 'params'>) {
  // The cast checks nothing: a `view` that matches no branch below ends at home.
  const { view: asked = '', m: month, person } = params as { view?: SalaryView; m?: string; person?: string }
  const { back } = useApp()
  const [view, setView] = useState(asked)
  // before what stands in it asks for the month that was open last: of thousands, each takes a second
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each address
  useLayoutEffect(() => {
    // Only the shape is tested: 2026-07 goes through, 2026-7 is ignored and the store's month
    // stays.
    if (month && /^\d{4}-\d\d$/.test(month)) moveToMonth(month)
  }, [asked, month])

  usePartTour(SALARY_TOURS[view])

  // Something was opened over the view of the address, such as the month from home.
  const isOpened = view !== asked
  const close = () => setView(asked)
  useBackLayer(isOpened, close, hasUnsavedChanges)
  usePickedAgain(params, isOpened, close)
  // Unsaved changes are asked about first, and a refusal stops here. If the address itself named
  // the view and nothing was opened over it, `close` would change nothing, so it goes back to the
  // Salary page instead. From home to the month, `asked` is '' and `close` is enough.
  const leave = async () => {
    if (hasUnsavedChanges() && !(await mayLeave())) return
    if (asked && !isOpened) back('compliance.salary')
    else close()
  }
  const backLink = (
    <Button variant="ghost" size="sm" className="mb-2 -ml-3" onClick={leave}>
      <ChevronLeft /> Salary
    </Button>
  )
  return (
    <PagePart value={view}>
      {view === 'month' ? (
        <SalaryMonthView back={backLink} onPeople={() => setView('people')} />
      ) : view === 'people' ? (
        <SalaryPeopleView back={backLink} person={person} />
      ) : view === 'brand' ? (
        <PayBrandScreen back={backLink} />
      ) : (
        <SalaryHome onOpen={setView} />
      )}
      <PayDocsOverlay />
    </PagePart>
  )
}
