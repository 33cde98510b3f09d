/*
 * Lays out the page of a single lead and, by importing `./tour` for its side effect, registers the
 * guided tour for it. `LeadsData` wraps everything because the parts below read it through
 * `useLeads`; `WithLead` then turns the id into a lead or shows the "gone" text. `SheetsProvider`
 * sits inside that, since it needs the loaded lead, and around the cards and the bar that open
 * sheets.
 */
import './tour'
import { ERASED, type Lead } from '../../../model/leads/lead'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { CustomFieldsPanel } from '../../fields'
import { RailLayout } from '../../ui/layout'
import { FadeUp } from '../../ui/motion'
import { Page } from '../../ui/page'
import { BackButton } from '../../ui/page-header'
import { RecordTitle } from '../../ui/record-title'
import { TourButton } from '../../ui/tour-button'
import { LeadsData, useLeads } from '../data/leads-data'
import { WithLead } from '../data/with-lead'
import { SheetsProvider } from '../sheets/sheets'
import { ContactSourceCard } from './details/contact-source-card'
import { OwnerCard } from './details/owner-card'
import { ToldCard } from './details/told-card'
import { AttemptHistory } from './history/attempt-history'
import { LeadJourneyCard } from './journey/lead-journey-card'
import { LeadActionBar } from './lead-action-bar'
import { LeadHeaderCard } from './lead-header-card'

/** One lead: who they are, what to do next, and all that was tried. */
export function LeadProfilePage({ params: { id, lead = '' } }: PageProps) {
  // The id may arrive under either parameter name, with `id` first and an empty string when both
  // are missing. It's also the `key` below, so going from one lead to another mounts a fresh
  // subtree instead of carrying local state over.
  const shown = id ?? lead
  return (
    <Page>
      <LeadsData>
        <WithLead
          key={shown}
          id={shown}
          gone={{
            title: `Lead ${shown} is not on your list any more`,
            body: 'It may have been given to someone else.',
          }}
        >
          {lead => (
            <SheetsProvider lead={lead}>
              <LeadProfile lead={lead} />
            </SheetsProvider>
          )}
        </WithLead>
      </LeadsData>
    </Page>
  )
}

/**
 * An erased lead gets no custom fields panel, and a closed one gets no action bar, so neither can
 * be counted on to be present.
 */
function LeadProfile({ lead }: { lead: Lead }) {
  const { me } = useLeads()
  // Decides where the owner appears: admins and assigners get the separate owner card, everybody
  // else has `ContactSourceCard` show it. The two uses are opposites, so the owner isn't shown
  // twice.
  const handsOut = me.admin || me.assigner
  return (
    <>
      <TopRow lead={lead} />
      <RailLayout
        stays={false}
        className="gap-x-6 gap-y-4"
        rail={
          <FadeUp delay={0.06} className="grid grid-cols-1 gap-4">
            {handsOut && <OwnerCard lead={lead} />}
            <ToldCard lead={lead} />
            {lead.name !== ERASED && (
              <div data-tour="lead-details" className="empty:hidden">
                <CustomFieldsPanel entity="lead" id={lead.id} title="More details" variant="plain" />
              </div>
            )}
            <ContactSourceCard lead={lead} showsOwner={!handsOut} />
          </FadeUp>
        }
      >
        <FadeUp className="grid grid-cols-1 gap-4">
          <LeadHeaderCard lead={lead} />
          <LeadJourneyCard lead={lead} />
          <AttemptHistory lead={lead} />
        </FadeUp>
      </RailLayout>
      {!lead.closed && <LeadActionBar lead={lead} />}
    </>
  )
}

/**
 * The back button is hidden on small screens, while the id and the tour button stay.
 */
function TopRow({ lead: { id, name } }: { lead: Lead }) {
  const { back } = useApp()
  return (
    <div className="mb-4 flex items-center gap-2">
      <RecordTitle t={name} />
      <BackButton onClick={() => back('leads.today')} className="max-sm:hidden" />
      <span className="num text-muted text-xs">{id}</span>
      <TourButton className="ml-auto" />
    </div>
  )
}
