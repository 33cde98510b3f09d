/*
 * Describes compliance to the client as one object: its pages, navigation, home card, subpages and
 * search entries. It holds no behaviour beyond the load functions, which fetch the code of a page
 * or card when called. Page names such as 'compliance.vat' tie navigation, subpages and search
 * together as plain strings, so a renamed page has to be changed in each of them.
 */
import { FileCheck2, ShieldCheck } from 'lucide-react'
import { HAS_COMPLIANCE, HAS_TOOLS, inCompliance } from '../../model/compliance/rights'
import { RECORDS_MONEY } from '../../model/money/rights'
import { ALL_COMPLIANCE } from '../../model/people/access-levels'
import type { ClientModule } from '../core/client-module'

/**
 * The VAT registers carry the same `need` in navigation and in search, and a change to one belongs
 * in the other too. Company details has no navigation entry of its own: its search entry leads to
 * the tools page with the `tab` parameter set to 'company'. The `at` values need be neither whole
 * nor consecutive, as 19.2 and the step from 5 to 7 show.
 */
export const compliance: ClientModule = {
  name: 'compliance',
  areas: ['compliance', 'time', 'people', 'money'],
  pages: {
    compliance: {
      may: { area: 'compliance', module: 'compliance' },
      // An import resolves to the whole module, so the component is picked out by its name before
      // it is handed on.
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
      need: HAS_COMPLIANCE,
      children: [
        { at: 1, id: 'c-overview', label: 'Overview', page: 'compliance.overview' },
        { at: 2, id: 'c-tasks', label: 'Tasks', page: 'compliance.tasks' },
        { at: 3, id: 'c-calendar', label: 'Calendar', page: 'compliance.calendar' },
        { at: 4, id: 'c-docs', label: 'Company records', page: 'compliance.documents' },
        { at: 5, id: 'c-vat', label: 'VAT registers', page: 'compliance.vat', need: RECORDS_MONEY },
        {
          at: 7,
          id: 'c-discover',
          label: 'Discover',
          page: 'compliance.discover',
          need: inCompliance('research', 'approve'),
        },
        { at: 8, id: 'c-tools', label: 'Tools', page: 'compliance.tools', need: HAS_TOOLS },
      ],
    },
  ],
  home: [
    {
      at: 3,
      card: true,
      need: HAS_COMPLIANCE,
      // Imported on demand like the pages. A static import of the card here would pull its code in
      // together with this description.
      load: () => import('./home/compliance-card').then(({ ComplianceCard }) => ComplianceCard),
    },
  ],
  subpages: {
    // whoever works here and follows a link to one of these reads whom to ask
    'compliance.discover': { need: { permission: ALL_COMPLIANCE } },
    'compliance.tools': { need: { permission: ALL_COMPLIANCE } },
    'compliance.vat': { need: { permission: ALL_COMPLIANCE } },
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
        at: 19.2,
        label: 'VAT registers',
        words: 'Mushak 6.1 6.2 6.10 purchases sales input output',
        page: 'compliance.vat',
        need: RECORDS_MONEY,
      },
      {
        at: 19.4,
        label: 'Company details',
        words: 'company address logo registration number TIN BIN',
        page: 'compliance.tools',
        params: { tab: 'company' },
        need: inCompliance('company', 'records'),
      },
    ],
  },
}
