import { MissingDocuments } from './missing-documents'

/** Beside the papers of Money: what the books still lack. */
export const ProofPanel = () => (
  <div className="mt-6">
    <MissingDocuments />
  </div>
)
