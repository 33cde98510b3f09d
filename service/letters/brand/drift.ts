import type { CompanyDetails } from '../../../model/company/details'
import { bdMoment } from '../../../model/dates'
import { printedName } from '../../../model/letters/letter'
import type { DriftItem, LetterheadDesign, LetterheadDrift } from '../../../model/letters/letterhead'
import type { ReadCall } from '../../kernel/call'
import { companyDetails, DETAILS_ID, Details } from '../../kernel/company-details'
import { type KeptLetterhead, keptLetterhead } from './kept-letterhead'

interface PrintedDetail {
  label: string
  part: 'header' | 'footer'
  of(company: CompanyDetails): string
  /** where a design keeps it; the logo is always drawn as it is now */
  field?: keyof LetterheadDesign
}

const PRINTED: PrintedDetail[] = [
  {
    label: 'Company name',
    part: 'header',
    field: 'name',
    of: ({ name, papers }) => printedName({ name, legalName: papers?.legalName ?? '' }),
  },
  { label: 'Logo', part: 'header', of: ({ papers }) => papers?.logo ?? '' },
  { label: 'Address', part: 'header', field: 'address', of: ({ papers }) => papers?.address ?? '' },
  { label: 'Phone', part: 'footer', field: 'phone', of: ({ papers }) => papers?.phone ?? '' },
  { label: 'Email', part: 'footer', field: 'email', of: ({ papers }) => papers?.email ?? '' },
  { label: 'Website', part: 'footer', field: 'website', of: ({ papers }) => papers?.website ?? '' },
]

/** What changed about the company since somebody last looked at the letterhead, where that doesn't say it by now. */
export function letterheadDrift(call: ReadCall): LetterheadDrift | undefined {
  const letterhead = keptLetterhead(call)
  if (!letterhead.checkedAt) return undefined
  const now = companyDetails(call)
  const changes = call
    .records(Details)
    .past(DETAILS_ID)
    .filter(({ at }) => at > letterhead.checkedAt)
  const items = PRINTED.flatMap(detail => {
    const last = changes.findLast(({ changes }) => {
      const before = { ...now, ...fieldsOf(changes, 0) }
      const after = { ...now, ...fieldsOf(changes, 1) }
      return detail.of(before) !== detail.of(after)
    })
    return last ? driftOf(detail, letterhead, detail.of(now), bdMoment(new Date(last.at))) : []
  })
  const since = items.map(({ on }) => on).sort()[0]
  return since ? { since, items } : undefined
}

type Changes = { [Name in keyof CompanyDetails]?: [before: unknown, after: unknown] }

/** The two that printed details are part of, as they were before a change or after it. */
const fieldsOf = ({ name, papers }: Changes, side: 0 | 1) =>
  ({ ...(name && { name: name[side] }), ...(papers && { papers: papers[side] }) }) as Partial<CompanyDetails>

function driftOf(
  { label, part, field }: PrintedDetail,
  { use, design, ...pictures }: KeptLetterhead,
  now: string,
  on: string,
): DriftItem[] {
  const isLogo = label === 'Logo'
  if (use[part] === 'upload' && pictures[part])
    return [{ label, on, where: 'picture', ...(!isLogo && { now }) }]
  // without a design of its own, the letterhead is made from the details as they are
  if (!field || !design || design[field] === now) return []
  return [{ label, on, now, ...(design[field] && { shows: design[field] }) }]
}
