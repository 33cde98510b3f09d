import { Banknote } from 'lucide-react'
import type { ClientModule, Need } from '../core/client-module'

const hasSalaries: Need = ({ compliance }) => compliance?.includes('payroll') ?? false

export const payroll: ClientModule = {
  name: 'payroll',
  areas: ['payroll', 'compliance', 'people'],
  pages: {
    'compliance.salary': {
      area: 'payroll',
      companyModule: 'payroll',
      load: () => import('./salary/salary-page').then(({ SalaryPage }) => SalaryPage),
    },
  },
  navigation: [
    {
      section: 'Pay',
      at: 1,
      id: 'payroll',
      label: 'Salary',
      icon: Banknote,
      page: 'compliance.salary',
      need: hasSalaries,
    },
  ],
  // whoever follows a link here reads how to ask for it
  subpages: { 'compliance.salary': { need: ({ compliance }) => compliance !== undefined } },
  search: {
    pages: [
      {
        at: 20,
        label: 'Salary',
        words: 'payroll pay slip TDS eTDS bonus',
        page: 'compliance.salary',
        need: hasSalaries,
      },
    ],
  },
}
