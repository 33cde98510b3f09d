import type { Lead } from '../../../model/leads/lead'

export interface SheetProps {
  open: boolean
  onClose(): void
}

export interface LeadSheetProps extends SheetProps {
  /** as it was when the sheet opened: it doesn't change under somebody's hands */
  lead: Lead
}
