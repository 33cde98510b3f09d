import { useMoneyRights } from '../kit/money-section'
import { MissingDocuments } from './missing-documents'
import { SuggestedLinks } from './suggested-links'

/** Beside the papers of Money: what they probably prove, and what the books still lack. */
export function ProofPanel() {
  const { records } = useMoneyRights()
  return (
    <div className="mt-6">
      {records && <SuggestedLinks />}
      <MissingDocuments />
    </div>
  )
}
