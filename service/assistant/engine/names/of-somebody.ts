import type { SearchKind } from '../../../../model/shell/search'

/** Applicants and leads are called by first and last names, which others have as well. */
export const isOfSomebody = (kind: SearchKind) => kind === 'candidates' || kind === 'leads'
