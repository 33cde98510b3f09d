import type { Poisha } from '../poisha'
import type { Deposit, EntryDir, IntentId } from './intents'

/** An entry as a sentence tells it, for whoever wrote that to look over. */
export interface MoneyDraft {
  dir: EntryDir
  place_id?: string
  to_place_id?: string
  /** absent when no single amount was found */
  amount_p?: Poisha
  /** the words held more than one amount, or one in another currency than the form takes */
  amount_why?: 'ambiguous' | 'currency'
  intent?: IntentId
  account_id?: string
  party_id?: string
  /** of tax that was paid: which, and with what challan */
  what?: Deposit
  challan?: string
  date: string
  /** the date came from the words; else it is today */
  date_from?: 'words'
}
