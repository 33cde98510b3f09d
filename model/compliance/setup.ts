/**
 * Holds the choices and starting answers for what a company says of itself. The types are derived
 * from the lists, so a new entry widens them by itself. isCompany goes by how a business type
 * begins, so rewording an entry here can change its result.
 */
export const BUSINESS_TYPES = [
  'Private limited company',
  'One person company (OPC)',
  'Public limited company',
  'Branch or liaison office of a foreign company',
  'Partnership',
  'Sole proprietorship',
  'NGO, trust or society',
] as const
type BusinessType = (typeof BUSINESS_TYPES)[number]

/** Under the Companies Act, with a board and members. */
export const isCompany = (type: string) => /^(Private|Public) limited|^One person/.test(type)

export const YEAR_END_LABELS = { '30 June': 'July to June', '31 December': 'January to December' }
export type YearEnd = keyof typeof YEAR_END_LABELS
/**
 * Takes any string despite the cast: "30 June" gives "July to June", and a year end without a
 * label comes back as it is.
 */
export const yearEndWords = (yearEnd: string) => YEAR_END_LABELS[yearEnd as YearEnd] ?? yearEnd

export const LICENCE_ISSUERS = [
  'Dhaka North City Corporation',
  'Dhaka South City Corporation',
  'Chattogram City Corporation',
  'Gazipur City Corporation',
  'Narayanganj City Corporation',
  'Khulna City Corporation',
  'Rajshahi City Corporation',
  'Sylhet City Corporation',
  'Barishal City Corporation',
  'Cumilla City Corporation',
  'Rangpur City Corporation',
  'Mymensingh City Corporation',
  'Bogura City Corporation',
  'Pourashava (municipality)',
  'Union parishad',
] as const

/** What a company says of itself: its obligations follow from it. */
export interface SetupAnswers {
  /**
   * Empty until chosen, which isCompany answers with false.
   */
  type: BusinessType | ''
  incorporated: string
  yearEnd: YearEnd
  vat: boolean
  /** quarterly unless given */
  vatReturns?: 'quarterly' | 'monthly' | undefined
  bin: string
  tin: string
  licenceFrom: string
  employees: number
  salaries: boolean
  rent: boolean
  suppliers: boolean
  /** what falls due from this day on is tracked */
  trackFrom: string
}

/**
 * Builds a new object on each call. `vatReturns` is left out, which stands for quarterly, and
 * tracking starts on the day passed in, so nothing due earlier is asked for.
 */
export const firstAnswers = (today: string): SetupAnswers => ({
  type: '',
  incorporated: '',
  yearEnd: '30 June',
  vat: false,
  bin: '',
  tin: '',
  licenceFrom: '',
  employees: 0,
  salaries: false,
  rent: false,
  suppliers: false,
  trackFrom: today,
})
