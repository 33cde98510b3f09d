export interface ContractKind {
  id: string
  label: string
  hint: string
}

/** In the order in which the library shows them. */
export const CONTRACT_KINDS = [
  {
    id: 'appointment',
    label: 'Appointment letter',
    hint: 'The terms of a new job, as the Labour Act asks for',
  },
  { id: 'permanent', label: 'Permanent employment', hint: 'A full agreement for a lasting job' },
  { id: 'probation', label: 'Probation', hint: 'Begins with a probation, and how it ends' },
  { id: 'fixed-term', label: 'Fixed-term contract', hint: 'Ends on a day that both know' },
  { id: 'part-time', label: 'Part-time employment', hint: 'Fewer hours, with pay and leave to match' },
  { id: 'internship', label: 'Internship', hint: 'To learn at work for some months' },
  { id: 'consultancy', label: 'Consultancy', hint: 'For somebody who works for themselves' },
  { id: 'nda', label: 'Confidentiality (NDA)', hint: 'What stays within the company' },
  { id: 'ip', label: 'Rights in work', hint: 'What they make at work belongs to the company' },
  { id: 'non-solicit', label: 'Non-solicitation', hint: 'No taking along of customers and colleagues' },
  { id: 'other', label: 'Other agreement', hint: 'A policy, a laptop, a training bond' },
] as const satisfies ContractKind[]

export type ContractKindId = (typeof CONTRACT_KINDS)[number]['id']

/** What the Labour Act wants in a letter of appointment is asked of these. */
export const EMPLOYMENT_KINDS: string[] = ['appointment', 'permanent', 'probation', 'fixed-term', 'part-time']
/** Signed beside a contract, never in its place. */
export const SIDE_KINDS: string[] = ['nda', 'ip', 'non-solicit']
/** They end on a day that the job's terms say. */
export const CONTRACT_END_KINDS: string[] = ['fixed-term', 'internship', 'consultancy']

export const kindLabel = (id: string) => CONTRACT_KINDS.find(kind => kind.id === id)?.label ?? ''

/** The label of its kind, unless a contract's name says it already. */
export function kindBeside({ name, kind }: { name: string; kind: string }) {
  const label = kindLabel(kind)
  const plain = label.replace(/\s*\([^)]*\)$/, '').toLowerCase()
  return name.toLowerCase().includes(plain) ? '' : label
}
