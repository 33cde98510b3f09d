/** Whatever their holder let the company store. */
export const OWN_STATEMENT = "A statement of a director's own account is kept from every AI model."

/** What the assistant's model may read for the books. */
export interface BankReadingSettings {
  can_set: boolean
  /** what banks and wallets write of a line */
  bank_descriptions: boolean
  /** statements that are pictures of their pages */
  statement_pages: boolean
  /** why no model reads either now, whatever is switched on; empty when one does */
  obstacle: string
}
