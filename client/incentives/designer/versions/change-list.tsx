/*
 * Lists the differences between two versions of a scheme as sentences from versionChanges, giving
 * it the design's prices and nameOf for wording products and people; before may be undefined, as
 * for a first version.
 */
import type { SchemeBody } from '../../../../model/incentives/scheme'
import { versionChanges } from '../../../../model/incentives/words/version-changes'
import type { SchemeDesign } from '../use-scheme'

interface ChangeListProps {
  before: SchemeBody | undefined
  after: SchemeBody
  design: SchemeDesign
}

/** What people would notice between two versions. */
export const ChangeList = ({ before, after, design: { options, nameOf } }: ChangeListProps) => (
  <ul className="list-disc space-y-1 pl-5 text-sm marker:text-faint">
    {versionChanges(before, after, { products: options.prices, nameOf }).map(change => (
      <li key={change}>{change}</li>
    ))}
  </ul>
)
