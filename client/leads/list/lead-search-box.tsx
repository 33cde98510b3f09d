/*
 * Offers a controlled search field for leads and builds the matching test, a substring check over
 * a lead's joined name, shop, phone and ID.
 */
import type { Lead } from '../../../model/leads/lead'
import { normText } from '../../../model/words'
import { SearchField } from '../../ui/search-field'

export const LeadSearchBox = ({ typed, onType }: { typed: string; onType(typed: string): void }) => (
  <SearchField
    label="Search leads"
    placeholder="Name, shop, phone or ID"
    tour="list-search"
    value={typed}
    onChange={onType}
  />
)

/** Whether a lead is meant by what was typed. */
export function leadMatches(typed: string) {
  // Normalised once, since the returned test may run over many leads.
  const text = normText(typed)
  return ({ name, biz, phone, id }: Lead) => normText([name, biz, phone, id].join(' ')).includes(text)
}
