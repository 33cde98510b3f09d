import { companyOfPublicId } from './ids'

/** Beyond that each is looked up once more. */
const MOST_NAMED = 10_000

/**
 * Whose careers sites were found so far. Anybody can name any, and each has a share of the crew: until one is known to be
 * there, what is asked of it is the work of whoever asks.
 */
export class KnownSites {
  private readonly companies = new Set<number>()
  private readonly named = new Map<string, number>()

  companyOf(site: string) {
    const company = companyOfPublicId(site) ?? this.named.get(site)
    return company !== undefined && this.companies.has(company) ? company : undefined
  }

  add(site: string, company: number) {
    if (this.named.size === MOST_NAMED) this.named.clear()
    if (companyOfPublicId(site) === undefined) this.named.set(site, company)
    this.companies.add(company)
  }
}
