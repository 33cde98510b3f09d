/*
 * Turns an audience into one phrase: `audiencePhrase` words each group of choices and joins them,
 * and `audienceText` raises the first letter for use on its own. `isEmptyAudience` looks at the
 * choices themselves, not at the text.
 */
import { joinNames } from '../../names'
import { upperFirst } from '../../words'
import type { SchemeAudience } from '../scheme'

/** Who a scheme is for; people's names are looked up by their ids. */
export const audienceText = (audience: SchemeAudience, nameOf: (person: string) => string) =>
  upperFirst(audiencePhrase(audience, nameOf))

/** The same within a sentence. */
export function audiencePhrase(
  { everyone, worksLeads, fns, teams, roles, people }: SchemeAudience,
  nameOf: (person: string) => string,
) {
  if (everyone) return 'everyone'
  const phrases = [
    worksLeads ? 'anyone who works leads' : '',
    joinNames(fns),
    teams.length ? `team ${joinNames(teams)}` : '',
    joinNames(roles.map(role => `${role}s`)),
    people.length > 3 ? `${people.length} named people` : joinNames(people.map(nameOf)),
  ]
  // Groups without a choice are empty strings and must go before the join, which is empty too when
  // nothing is left.
  return joinNames(phrases.filter(Boolean)) || 'nobody yet'
}

export const isEmptyAudience = ({ everyone, worksLeads, fns, teams, roles, people }: SchemeAudience) =>
  !everyone && !worksLeads && ![fns, teams, roles, people].some(chosen => chosen.length)
