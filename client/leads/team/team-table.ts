import type { RowTable } from '../../../model/csv'
import type { LeadsFigures } from '../../../model/leads/figures'
import { meetingWords } from '../../../model/leads/journey'
import type { TeamRow } from './use-team-rows'

/** One line a person, to hand out. */
export const teamTable = (rows: TeamRow[], selling: LeadsFigures['selling'] | undefined): RowTable => [
  ['Person', 'Open', 'Calls', 'Overdue', meetingWords(selling ?? { word: '' }).Ws, 'Customers'],
  ...rows.map(({ name, open, calls, late, demos, paying }) => [name, open, calls, late, demos, paying]),
]
