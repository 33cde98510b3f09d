import { FileCheck2, ShieldCheck } from 'lucide-react'
import type { CompliancePermission } from '../../model/people/access-levels'
import { hasMoneyAccess } from '../core/access'
import type { ClientModule, Need } from '../core/client-module'

/** Whoever may do one of these; nothing names everybody who has Compliance at all. */
const may =
  (...permissions: CompliancePermission[]): Need =>
  ({ compliance = [] }) =>
    permissions.length ? permissions.some(one => compliance.includes(one)) : compliance.length > 0

const keepsVat: Need = (user, { company }) =>
  hasMoneyAccess(user, 'lead') && company.plan.modules.includes('accounting')

const hasTools = may('payroll', 'see_all', 'company', 'rules', 'records')

export const compliance: ClientModule = {
  name: 'compliance',
  areas: ['compliance', 'time', 'people', 'money'],
  pages: {
    compliance: {
      area: 'compliance',
      companyModule: 'compliance',
      load: () => import('./compliance-module').then(({ ComplianceModule }) => ComplianceModule),
    },
    asked: { load: () => import('./request/asked-page').then(({ AskedPage }) => AskedPage) },
  },
  navigation: [
    {
      section: 'Operations',
      at: 1,
      id: 'compliance',
      label: 'Compliance',
      icon: ShieldCheck,
      desc: 'Filings, deadlines and company records',
      need: may(),
      children: [
        { at: 1, id: 'c-overview', label: 'Overview', page: 'compliance.overview' },
        { at: 2, id: 'c-tasks', label: 'Tasks', page: 'compliance.tasks' },
        { at: 3, id: 'c-calendar', label: 'Calendar', page: 'compliance.calendar' },
        { at: 4, id: 'c-docs', label: 'Company records', page: 'compliance.documents' },
        { at: 5, id: 'c-vat', label: 'VAT registers', page: 'compliance.vat', need: keepsVat },
        {
          at: 7,
          id: 'c-discover',
          label: 'Discover',
          page: 'compliance.discover',
          need: may('research', 'approve'),
        },
        { at: 8, id: 'c-tools', label: 'Tools', page: 'compliance.tools', need: hasTools },
      ],
    },
  ],
  home: [
    {
      at: 3,
      card: true,
      need: may(),
      load: () => import('./home/compliance-card').then(({ ComplianceCard }) => ComplianceCard),
    },
  ],
  subpages: {
    asked: { noun: 'the request' },
    'compliance.tasks': { found: { icon: FileCheck2, tone: 'warn' } },
  },
  search: {
    pages: [
      {
        at: 19,
        label: 'Compliance',
        words: 'filings deadlines tax VAT trade licence',
        page: 'compliance.overview',
      },
      {
        at: 20,
        label: 'VAT registers',
        words: 'Mushak 6.1 6.2 6.10 purchases sales input output',
        page: 'compliance.vat',
        need: keepsVat,
      },
    ],
  },
}
