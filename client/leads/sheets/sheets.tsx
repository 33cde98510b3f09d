import { type ReactNode, useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { DialogFor } from '../../ui/dialog-for'
import { useLeads } from '../data/leads-data'
import { CallLaterSheet } from './call-later-sheet'
import { ContactSheet } from './contact-sheet'
import type { SheetProps } from './sheet-props'
import { type SheetRequest, SheetsContext } from './use-sheets'

interface SheetsProviderProps {
  /** what the page shows, where that can be one that is closed */
  lead?: Lead | undefined
  children: ReactNode
}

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
  if (!lead) return null
  switch (request.k) {
    case 'msg':
      return <ContactSheet key={lead.id} lead={lead} way={request.m} call={request.call} {...sheet} />
    case 'later':
      return <CallLaterSheet lead={lead} {...sheet} />
    default:
      return null
  }
}
