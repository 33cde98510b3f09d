import type { ComplianceRequest, RequestPerson } from '../../../model/compliance/request'
import { kind } from '../../kernel/store/kind'

export interface Request extends Omit<ComplianceRequest, 'id' | 'people'> {
  people: AskedPerson[]
}

export interface AskedPerson extends RequestPerson {
  /** the day of their last mail: nobody gets two on one day */
  mailed: string
  /** how many files came from them, also those that they took back */
  sent?: number
}

export const Requests = kind<Request>('compliance_request', {
  area: 'compliance',
  history: true,
  columns: ['task', 'st'],
  indexes: [['task', 'st'], ['st']],
  personal: ['people'],
})
