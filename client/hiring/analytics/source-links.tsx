/*
 * Turns a source's figures into its label, its list key and the filter for its applicants, so that
 * charts and tables name and open a link alike.
 */
import type { SourceFigures } from '../../../model/hiring/analytics'
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import { SourceBadge } from '../kit/source-badge'

type Linked = Pick<SourceFigures, 'source' | 'linkId' | 'label'>

/** "Facebook · Mirpur group" */
export function linkText({ source, linkId, label }: Linked) {
  const name = APPLICANT_SOURCES[source].label
  return linkId && label !== name && label !== source ? `${name} · ${label}` : name
}

export const LinkLabel = ({ from }: { from: Linked }) => (
  <span className="inline-flex min-w-0 items-center gap-2">
    <SourceBadge source={from.source} size={16} />
    <span className="truncate">{linkText(from)}</span>
  </span>
)

/**
 * Rows without a link id fall back to their source, so a list can hold one such row per source
 * before keys clash.
 */
export const linkKey = ({ source, linkId }: Linked) => linkId || source

/** Which applicants came through it. */
export const linkFilter = ({ source, linkId, label }: Linked): Record<string, string> => ({
  source,
  ...(linkId && { link: linkId, linkLabel: label }),
})
