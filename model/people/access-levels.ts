/*
 * Defines the levels for leads and the permissions for compliance, and works out what somebody
 * holds. The permission table is the source: its keys give the type, the full list and the highest
 * preset. Owners get everything whatever is stored for them, while others keep their own level and
 * list. A list of permissions can also be turned back into the preset it equals.
 */
import type { Role } from '../access'

/** Which leads somebody works: their own, the unassigned ones too, or all of them. */
export const LEADS_LEVELS = ['Off', 'Caller', 'Assigner', 'Manager'] as const
export type LeadsLevel = (typeof LEADS_LEVELS)[number]

/**
 * `as const` keeps each key as a literal, from which `CompliancePermission` is made. A new entry
 * joins `ALL_COMPLIANCE` and L3 by itself, but not L2, and a list stored with all the earlier keys
 * then reads as custom.
 */
export const COMPLIANCE_PERMISSIONS = [
  { group: 'Tasks', key: 'see_all', label: 'See every task', does: 'Tasks of everybody, not only their own' },
  {
    group: 'Tasks',
    key: 'add',
    label: 'Add tasks',
    does: 'One-offs, such as a festival bonus or a board meeting',
  },
  { group: 'Tasks', key: 'assign', label: 'Assign tasks', does: 'Choose or change who looks after a task' },
  { group: 'Tasks', key: 'dates', label: 'Move due dates', does: 'Give a task another day' },
  {
    group: 'Tasks',
    key: 'edit_any',
    label: 'Update any task',
    does: 'Change the status and details of tasks that others have',
  },
  { group: 'Tasks', key: 'approve', label: 'Approve suggestions', does: 'Decide what research suggests' },
  { group: 'Documents and people', key: 'upload', label: 'Upload documents', does: 'Add proofs to tasks' },
  {
    group: 'Documents and people',
    key: 'notify',
    label: 'Send reminders',
    does: 'Remind whoever has a task',
  },
  {
    group: 'Documents and people',
    key: 'ask',
    label: 'Ask people',
    does: 'Ask colleagues for a document, an action or an answer',
  },
  {
    group: 'Documents and people',
    key: 'outside',
    label: 'Ask people outside the team',
    does: 'Ask an accountant or a lawyer by email',
  },
  {
    group: 'Documents and people',
    key: 'delete_files',
    label: "Remove anyone's files",
    does: 'Take away proofs that others added',
  },
  {
    group: 'Company',
    key: 'records',
    label: 'See company records',
    does: 'The papers every company keeps, such as its licences',
  },
  {
    group: 'Company',
    key: 'secretarial',
    label: 'Company secretarial',
    does: 'Meetings, shares and registers of the company',
  },
  {
    group: 'Company',
    key: 'company',
    label: 'Company details',
    does: 'Registration, tax numbers, bank and the working week',
  },
  {
    group: 'Company',
    key: 'rules',
    label: 'Change filing rules',
    does: 'Switch the rules that tasks are made from, and change their dates',
  },
  {
    group: 'Company',
    key: 'research',
    label: 'Run Claude research',
    does: 'Have Claude look for filings, grants and law changes',
  },
  { group: 'Money', key: 'payroll', label: 'Salary', does: 'Pay, tax on salaries and the eTDS file' },
] as const
export type CompliancePermission = (typeof COMPLIANCE_PERMISSIONS)[number]['key']

/** What can be chosen for somebody as one level. */
export const COMPLIANCE_PRESETS = ['off', 'L1', 'L2', 'L3'] as const
export type CompliancePreset = (typeof COMPLIANCE_PRESETS)[number]
/** "all" is what owners hold */
export type ComplianceLevel = CompliancePreset | 'custom' | 'all'

/**
 * A key without an entry, which the types rule out but stored data might hold, is shown as it is.
 */
export const permissionLabel = (permission: CompliancePermission) =>
  COMPLIANCE_PERMISSIONS.find(({ key }) => key === permission)?.label ?? permission

/**
 * One array is shared by L3 and by what `complianceOf` returns for owners, so changing it in place
 * would change both.
 */
export const ALL_COMPLIANCE = COMPLIANCE_PERMISSIONS.map(({ key }) => key)

const OWN_TASKS: CompliancePermission[] = ['upload']
/**
 * Everyday work on everybody's tasks; approving suggestions, asking outsiders, removing files,
 * company matters and salaries are left to L3 or a custom choice.
 */
const ALL_TASKS: CompliancePermission[] = [
  'see_all',
  'add',
  'assign',
  'dates',
  'edit_any',
  'upload',
  'notify',
  'ask',
]

export const permissionsOf: Record<CompliancePreset, CompliancePermission[]> = {
  off: [],
  L1: OWN_TASKS,
  L2: ALL_TASKS,
  L3: ALL_COMPLIANCE,
}

/** The level on leads that somebody works with. */
export const leadsOf = ({ role, leads }: { role: Role; leads: LeadsLevel }) =>
  role === 'owner' ? 'Manager' : leads

/** What somebody may do in compliance. */
export const complianceOf = (person: { role: Role; compliance: CompliancePermission[] }) =>
  person.role === 'owner' ? ALL_COMPLIANCE : person.compliance

/**
 * Never answers "all", as it sees no role: an owner's full list comes out as L3. An empty list is
 * "off".
 */
export function complianceLevel(permissions: CompliancePermission[]): ComplianceLevel {
  // Equal length and every key present are enough in any order, because no preset repeats a key.
  // So "upload" alone is L1, but "upload" with "see_all" has two keys, fits no preset and is
  // custom. A list that holds "upload" twice is custom too.
  const same = (preset: CompliancePreset) =>
    permissionsOf[preset].length === permissions.length &&
    permissionsOf[preset].every(key => permissions.includes(key))
  return COMPLIANCE_PRESETS.find(same) ?? 'custom'
}
