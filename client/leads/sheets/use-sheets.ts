import { createContext, use } from 'react'

/** What a sheet is about; people are ids. */
export type SheetRequest =
  | { k: 'msg'; id: string; m: 'wa' | 'mail'; call?: boolean }
  | { k: 'later' | 'close' | 'move'; id: string }
  | { k: 'fwd'; id: string; v: 'log' | 'demo' | 'account' | 'paid' }
  | { k: 'assign'; id: string; to: string }
  | { k: 'alerts' }
  /** in the order in which they are shown */
  | { k: 'late'; ids: string[] }

interface Sheets {
  /** in place of one that is open */
  open(request: SheetRequest): void
  close(): void
}

export const SheetsContext = createContext<Sheets | undefined>(undefined)

export function useSheets() {
  const sheets = use(SheetsContext)
  if (!sheets) throw new Error('useSheets needs <SheetsProvider> around the page.')
  return sheets
}
