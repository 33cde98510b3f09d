/*
 * Keeps the one sheet that is open on a page and hands `open` and `close` to everything inside
 * through SheetsContext. `open` stores the request together with its lead, DialogFor passes that
 * pair on, and ActionSheet picks the sheet by the request's `k`. A new request replaces the one
 * before it.
 */
import { type ReactNode, useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { DialogFor } from '../../ui/dialog-for'
import { useLeads } from '../data/leads-data'
import { AccountSheet } from './account-sheet'
import { CallLaterSheet } from './call-later-sheet'
import { CloseLeadSheet } from './close-lead-sheet'
import { ContactSheet } from './contact-sheet'
import { GiveToSheet } from './give-to-sheet'
import { LateLeadsSheet } from './late-leads-sheet'
import { MeetingOutcomeSheet } from './meeting-outcome-sheet'
import { MeetingTimeSheet } from './meeting-time-sheet'
import { MoveToStepSheet } from './move-to-step-sheet'
import { PaidSheet } from './paid-sheet'
import { PhoneAlertsSheet } from './phone-alerts-sheet'
import type { SheetProps } from './sheet-props'
import { type SheetRequest, SheetsContext } from './use-sheets'

interface SheetsProviderProps {
  /** what the page shows, where that can be one that is closed */
  lead?: Lead | undefined
  children: ReactNode
}

/**
 * The lead is stored as it was found on opening, so a later load of leads doesn't alter the sheet
 * in use. It stays undefined when a request isn't about one lead or the lead isn't found.
 */
interface Opened {
  request: SheetRequest
  lead?: Lead | undefined
}

/** Lets everything on a page open the sheets of Leads, one at a time. */
export function SheetsProvider({ lead: shown, children }: SheetsProviderProps) {
  const { byId } = useLeads()
  const [opened, setOpened] = useState<Opened>()
  const close = () => setOpened(undefined)
  const open = (request: SheetRequest) => {
    const id = 'id' in request ? request.id : ''
    // The loaded leads come first. The page's own lead steps in only when its id is the one asked
    // for, which covers a lead that byId doesn't hold.
    setOpened({ request, lead: byId(id) ?? (shown?.id === id ? shown : undefined) })
  }
  return (
    <SheetsContext value={{ open, close }}>
      {children}
      <DialogFor value={opened}>
        {(which, isOpen) => <ActionSheet {...which} open={isOpen} onClose={close} />}
      </DialogFor>
    </SheetsContext>
  )
}

function ActionSheet({ request, lead, ...sheet }: Opened & SheetProps) {
  if (request.k === 'alerts') return <PhoneAlertsSheet {...sheet} />
  if (request.k === 'late') return <LateLeadsSheet ids={request.ids} {...sheet} />
  // The two kinds above need no lead and must be answered before this test, or they would show
  // nothing.
  if (!lead) return null
  const about = { ...sheet, lead }
  switch (request.k) {
    case 'msg':
      // The key gives another lead a fresh sheet, so nothing typed for one person carries over to
      // the next.
      return <ContactSheet key={lead.id} way={request.m} call={request.call} {...about} />
    case 'later':
      return <CallLaterSheet {...about} />
    case 'fwd': {
      const Sheet = NEXT_STEPS[request.v]
      return <Sheet {...about} />
    }
    case 'close':
      return <CloseLeadSheet {...about} />
    case 'move':
      return <MoveToStepSheet {...about} />
    case 'assign':
      return <GiveToSheet to={request.to} {...about} />
  }
}

/**
 * The keys are the values `v` can have in a 'fwd' request. A new value needs an entry here, or
 * there is no component to render.
 */
const NEXT_STEPS = {
  log: MeetingOutcomeSheet,
  demo: MeetingTimeSheet,
  account: AccountSheet,
  paid: PaidSheet,
}
