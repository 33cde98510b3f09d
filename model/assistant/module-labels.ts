/** The parts of the product as people read that the assistant is busy with them. */
export const MODULE_LABELS = {
  people: 'People',
  core: 'VexoKX',
  chat: 'Chat',
  leads: 'Leads',
  compliance: 'Compliance',
  payroll: 'Salary',
  money: 'Money',
  incentives: 'Incentives',
  hiring: 'Hiring',
  training: 'Onboarding',
  connectors: 'Connectors',
  time: 'Time',
  documents: 'Documents',
  outreach: 'Outreach',
  projects: 'Projects',
  insights: 'Insights',
}
export type LabelledModule = keyof typeof MODULE_LABELS
