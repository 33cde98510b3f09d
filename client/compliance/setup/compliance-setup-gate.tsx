/*
 * Shows one of two screens in place of Compliance: the questionnaire for somebody who may do the
 * setup, or a short note for everybody else. The same flag picks the tour, so tour and screen
 * always match.
 */
import { toast } from 'sonner'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { longDayText } from '../../../model/dates'
import { plural } from '../../../model/words'
import { Card } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { usePartTour } from '../../ui/tours'
import { complianceStore } from '../data/compliance-store'
import { SETUP_TOUR, WAITING_TOUR } from '../part-tours'
import { SetupQuestionnaire } from './setup-questionnaire'

/** Before anything else a company says what it is: its obligations follow from that. */
export function ComplianceSetupGate({ boot }: { boot: ComplianceBoot }) {
  // Stands before the early return because hooks must run in the same order on every render; the
  // condition therefore sits in the argument and not around the call.
  usePartTour(boot.setup.can ? SETUP_TOUR : WAITING_TOUR)
  if (!boot.setup.can)
    return (
      <Page width="read">
        <PageHeader title="Compliance" desc="An owner sets it up first, then your deadlines show here." />
      </Page>
    )
  return (
    <Page width="form">
      <PageHeader
        title="Tell us about your company"
        desc="Your answers decide which filings and deadlines apply."
      />
      <Card className="px-5 pt-1 pb-5">
        <SetupQuestionnaire
          setup={boot.setup}
          today={boot.today}
          label="Set up Compliance"
          onDone={({ trackFrom }) => {
            // Read from the store at this moment, because the boot prop in this closure belongs to
            // an earlier render and can lack the tasks that the setup has added. If the store has
            // no boot, the count is 0.
            const { tasks = [] } = complianceStore.data().boot ?? {}
            toast.success(
              `Compliance is set up. ${plural(tasks.length, 'task')} from ${longDayText(trackFrom)} on.`,
            )
          }}
        />
      </Card>
    </Page>
  )
}
