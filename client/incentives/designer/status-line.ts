/*
 * Builds the one-line status of a scheme from its standing and what is still pending, dropping the
 * parts that don't apply.
 */
import type { IncentiveScheme } from '../../../model/incentives/scheme'
import { monthText } from '../../../model/incentives/words/month-text'

/** Where a scheme stands, and whether anything of it isn't saved or published yet. */
export function statusLine(scheme: IncentiveScheme | undefined, isUnsaved: boolean) {
  // Unsaved edits outrank an unpublished draft, so only one is named.
  const pending = isUnsaved
    ? 'not saved'
    : scheme?.status !== 'Draft' && scheme?.hasDraft && 'unpublished changes'
  return [standing(scheme), pending].filter(Boolean).join(' · ')
}

function standing(scheme: IncentiveScheme | undefined) {
  if (!scheme) return 'New'
  const { status, live, version, upcoming, retiredFrom = '' } = scheme
  if (status === 'Draft') return 'Draft, never published'
  if (status === 'Retired') return `Retired from ${monthText(retiredFrom)}`
  const next = upcoming.at(-1)
  // With no version in force yet, `version` fills in and the "since" part drops out: "Live ·
  // version 2 · version 2 starts Jan 2027".
  return [
    `Live · version ${live?.version ?? version}`,
    live && `since ${monthText(live.from)}`,
    next && `version ${next.version} starts ${monthText(next.from)}`,
  ]
    .filter(Boolean)
    .join(' · ')
}
