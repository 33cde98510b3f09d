/*
 * Puts the chosen audience into a sentence and names a few of the people it covers today, or asks
 * for a choice while it is empty.
 */
import type { DesignerOptions, SchemeAudience } from '../../../../model/incentives/scheme'
import { audienceText, isEmptyAudience } from '../../../../model/incentives/words/audience-text'
import { whoMatches } from './who-matches'

interface AudienceSummaryProps {
  audience: SchemeAudience
  people: DesignerOptions['people']
  nameOf(person: string): string
}

/** Whom that means today. */
export function AudienceSummary({ audience, people, nameOf }: AudienceSummaryProps) {
  if (isEmptyAudience(audience)) return <p className="text-compact text-warn">Choose who this is for.</p>
  const matching = whoMatches(audience, people)
  // With 6 matches, 4 are named and "and 2 more" follows; with 3 this is -1 and nothing follows.
  // Without any match the whole sentence about today is left out.
  const more = matching.length - NAMED
  const names = matching.slice(0, NAMED).map(({ name }) => name)
  return (
    <p className="text-compact text-muted">
      {audienceText(audience, nameOf)}.
      {names.length > 0 && ` Today that includes ${names.join(', ')}${more > 0 ? ` and ${more} more` : ''}.`}
      {audience.worksLeads && ' Lead owners are included automatically.'}
    </p>
  )
}

const NAMED = 4
