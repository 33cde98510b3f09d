import type { PayRow } from './pay-year'

/** What a month's saved salaries came to. */
export interface PaidMonth extends Paid {
  m: string
  people: number
  /** by now: else it wasn't paid by its sheet */
  approved?: true
  /** its eTDS files were made */
  file?: true
}

/** What somebody was paid in some months together. */
interface PaidPerson extends Paid {
  id: string
  name: string
  tin: string
  /** has been added to the tax office's website */
  etds: boolean
}

type Paid = Required<Pick<PayRow, 'total' | 'advance' | 'apart' | 'tax'>>

export interface PaidPeople {
  people: PaidPerson[]
  /** where the other parts of a long list begin */
  rest?: string[]
}
