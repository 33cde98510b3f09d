/*
 * Describes payroll to the client as data: its page, navigation entries, Home strip and search
 * entries, with the conditions for showing them. The page and the strip come through dynamic
 * imports, so their code is asked for only when load is called.
 */
import { Banknote, ReceiptText } from 'lucide-react'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { ALL_COMPLIANCE } from '../../model/people/access-levels'
import type { ClientModule } from '../core/client-module'

export const payroll: ClientModule = {
  name: 'payroll',
  areas: ['payroll', 'compliance', 'people'],
  pages: {
    'compliance.salary': {
      may: { area: 'payroll', module: 'payroll' },
      load: () => import('./salary/salary-page').then(({ SalaryPage }) => SalaryPage),
    },
  },
  navigation: [
    {
      section: '',
      at: 9,
      id: 'my-slips',
      label: 'My pay slips',
      icon: ReceiptText,
      page: 'people.payslips',
      // Hangs on having a slip, not on any right: somebody who does salaries but has no slip of
      // their own doesn't get this entry.
      need: (_person, { paySlip }) => Boolean(paySlip),
    },
    {
      section: 'Pay',
      at: 1,
      id: 'payroll',
      label: 'Salary',
      icon: Banknote,
      page: 'compliance.salary',
      need: DOES_SALARIES,
    },
  ],
  home: [
    {
      at: 0.5,
      isNews: true,
      // Only for the role member; others with a slip still reach theirs through the navigation
      // entry above.
      need: ({ role }) => role === 'member',
      load: () => import('./home/my-pay-slip').then(({ MyPaySlip }) => MyPaySlip),
    },
  ],
  // whoever follows a link here reads how to ask for it
  subpages: { 'compliance.salary': { need: { permission: ALL_COMPLIANCE } } },
  search: {
    actions: [
      {
        at: 3.4,
        label: 'See my pay slips',
        words: 'payslip salary wage',
        page: 'people.payslips',
      },
    ],
    pages: [
      {
        at: 20,
        label: 'Salary',
        words: 'payroll pay slip payslip wages certificate TDS eTDS bonus',
        page: 'compliance.salary',
        need: DOES_SALARIES,
      },
    ],
  },
}
