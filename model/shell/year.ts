/** A year in numbers, from the modules that count them; what is 0 or absent isn't told. */
export interface YearSummary {
  year: number
  you: Partial<YourYear>
  /** absent for those who don't see what the company does */
  company?: Partial<CompanyYear>
}

interface YourYear {
  /** to leads */
  calls: number
  /** won */
  customers: number
  /** moved to done */
  items: number
  /** finished */
  courses: number
  /** sent */
  messages: number
}

interface CompanyYear {
  joined: number
  /** through Hiring */
  hired: number
  leads: number
  calls: number
  customers: number
  items: number
  courses: number
  /** of closed books */
  months: number
}
