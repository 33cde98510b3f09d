import { useMoneyRights } from '../kit/money-section'
import { DirectorTranches } from './director-tranches'
import { MissingDocuments } from './missing-documents'
import { SuggestedLinks } from './suggested-links'

/** Beside the papers of Money: what they probably prove, what the books still lack, and what directors paid. */
export function MoneyProofPanel() {
  const { records } = useMoneyRights()
  return (
    <div className="mt-6">
      <p className="mb-6 text-muted text-sm">
        What Money read here and what each document proves. Proof Money can prove is attached by itself; the
        rest waits for you.
      </p>
      {records && <SuggestedLinks />}
      <MissingDocuments />
      <DirectorTranches />
    </div>
  )
}
