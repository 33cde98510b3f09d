import type { CompanyState } from '../../../model/company/details'
import type { Tone } from '../../ui/tones'

/** What operators read of a company's state: in short in a list, and what it means. */
export const COMPANY_STATUS_LABELS: Record<CompanyState, { short: string; label: string; tone: Tone }> = {
  active: { short: 'Active', label: 'Active', tone: 'good' },
  pending: { short: 'Waiting', label: 'Waiting for approval', tone: 'warn' },
  suspended: { short: 'Paused', label: "Paused: the team can't use it", tone: 'bad' },
  closed: { short: 'Closed', label: 'Closed: nobody can sign in', tone: 'bad' },
}
