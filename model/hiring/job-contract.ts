/** The contract that whoever is hired for a job is sent. */
export interface JobContract {
  templateId: string
  terms: ContractTerms
  /** further papers to accept with it, at most five */
  extra?: string[]
}

/** Whole taka a month where it is money; a term that isn't set is absent. */
export interface ContractTerms {
  department?: string
  grade?: string
  probationMonths?: number
  endDate?: string
  basic?: number
  houseRent?: number
  medical?: number
  conveyance?: number
  other?: number
  workingHours?: string
  location?: string
  noticePeriod?: string
  employmentClass?: string
}
