import { createContext, type ReactNode, use, useEffect, useRef } from 'react'
import type { Lead } from '../../../model/leads/lead'
import type { LeadsMe } from '../../../model/leads/methods'
import { useApp } from '../../core/app-context'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { type LeadJourney, leadJourney } from '../words/lead-journey'
import { lastLeadsPage } from './last-leads-page'
import { type LeadsNow, readLeads } from './read-leads'
import { hideLead, patchLead, useShownLeads } from './shown-leads'

/** What every screen of Leads has at hand. */
export interface LeadsData {
  boot: LeadsNow
  me: LeadsMe
  /** open ones, the most urgent first */
  leads: Lead[]
  byId(id: string): Lead | undefined
  journey: LeadJourney
  /** shows a change at once; whoever calls it puts the old fields back when the service refuses */
  patch(id: string, fields: Partial<Lead>): void
  /** takes a lead off the lists until the service names it again; answers what brings it back */
  hide(id: string): () => void
  /** for what changes the counts of the day */
  reload(): Promise<void>
}

const Context = createContext<LeadsData | undefined>(undefined)

export function useLeads() {
  const data = use(Context)
  if (!data) throw new Error('useLeads needs <LeadsData> around the page.')
  return data
}

/** Pages that follow each other share what was read: the next one shows at once. */
export function LeadsData({ children }: { children: ReactNode }) {
  const known = useRef<LeadsNow>(undefined)
  const { data, error, reload } = useLoaded(() => readLeads(known.current), [], {
    ...{ seenAs: 'leads.boot', freshFor: 20_000 },
  })
  known.current = data
  const asShown = useShownLeads()
  useRememberedPage()
  if (!data)
    return (
      <NotLoaded
        title="Leads didn't load"
        label="Loading your calls"
        error={error}
        retry={() => void reload()}
      />
    )

  const find = (id: string) => data.leads.find(lead => lead.id === id)
  const value: LeadsData = {
    ...{ boot: data, me: data.me, journey: leadJourney(data), reload },
    leads: data.leads.map(asShown).flatMap(({ lead, isHidden }) => (isHidden ? [] : lead)),
    byId(id) {
      const lead = find(id)
      return lead && asShown(lead).lead
    },
    patch(id, fields) {
      const lead = find(id)
      if (lead) patchLead(lead, fields)
    },
    hide(id) {
      const lead = find(id)
      return lead ? hideLead(lead) : () => {}
    },
  }
  return <Context value={value}>{children}</Context>
}

function useRememberedPage() {
  const { page } = useApp().route
  useEffect(() => {
    if (page !== 'leads.log') lastLeadsPage.page = page
  }, [page])
}
