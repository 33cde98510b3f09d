import type { Role } from '../access'

/** Which leads somebody works: their own, the unassigned ones too, or all of them. */
export const LEADS_LEVELS = ['Off', 'Caller', 'Assigner', 'Manager'] as const
export type LeadsLevel = (typeof LEADS_LEVELS)[number]

export const COMPLIANCE_PERMISSIONS = [
  { group: 'Tasks', key: 'see_all', label: 'See every task' },
  { group: 'Tasks', key: 'add', label: 'Add tasks' },
  { group: 'Tasks', key: 'assign', label: 'Assign tasks' },
  { group: 'Tasks', key: 'dates', label: 'Move due dates' },
  { group: 'Tasks', key: 'edit_any', label: 'Update any task' },
  { group: 'Tasks', key: 'approve', label: 'Approve suggestions' },
  { group: 'Documents and people', key: 'upload', label: 'Upload documents' },
  { group: 'Documents and people', key: 'notify', label: 'Send reminders' },
  { group: 'Documents and people', key: 'ask', label: 'Ask people' },
  { group: 'Documents and people', key: 'outside', label: 'Ask people outside the team' },
  { group: 'Documents and people', key: 'delete_files', label: "Remove anyone's files" },
  { group: 'Company', key: 'records', label: 'See company records' },
  { group: 'Company', key: 'secretarial', label: 'Company secretarial' },
  { group: 'Company', key: 'company', label: 'Company details' },
  { group: 'Company', key: 'rules', label: 'Change filing rules' },
  { group: 'Company', key: 'research', label: 'Run Claude research' },
  { group: 'Money', key: 'payroll', label: 'Salary' },
] as const
export type CompliancePermission = (typeof COMPLIANCE_PERMISSIONS)[number]['key']

/** What can be chosen for somebody as one level. */
export const COMPLIANCE_PRESETS = ['off', 'L1', 'L2', 'L3'] as const
export type CompliancePreset = (typeof COMPLIANCE_PRESETS)[number]
/** "all" is what owners hold */
export type ComplianceLevel = CompliancePreset | 'custom' | 'all'

export const permissionLabel = (permission: CompliancePermission) =>
  COMPLIANCE_PERMISSIONS.find(({ key }) => key === permission)?.label ?? permission

export const ALL_COMPLIANCE = COMPLIANCE_PERMISSIONS.map(({ key }) => key)

const OWN_TASKS: CompliancePermission[] = ['upload']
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

export function complianceLevel(permissions: CompliancePermission[]): ComplianceLevel {
  const same = (preset: CompliancePreset) =>
    permissionsOf[preset].length === permissions.length &&
    permissionsOf[preset].every(key => permissions.includes(key))
  return COMPLIANCE_PRESETS.find(same) ?? 'custom'
}
