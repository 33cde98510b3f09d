import type { ClientModule, Need } from '../core/client-module'
import { mayReadBook } from './access'

const hasCompliance: Need = ({ compliance }) => compliance !== undefined

export const secretarial: ClientModule = {
  name: 'secretarial',
  areas: ['secretarial', 'compliance', 'people'],
  pages: {
    'compliance.secretarial': {
      area: 'cosec',
      companyModule: 'compliance',
      load: () => import('./secretarial-page').then(({ SecretarialPage }) => SecretarialPage),
    },
  },
  navigation: [
    {
      into: 'compliance',
      children: [
        {
          at: 6,
          id: 'c-cosec',
          label: 'Company secretarial',
          page: 'compliance.secretarial',
          need: mayReadBook,
        },
      ],
    },
  ],
  // whoever works in compliance and follows a link here reads whom to ask
  subpages: { 'compliance.secretarial': { need: hasCompliance } },
  search: {
    pages: [
      {
        at: 55,
        label: 'Company secretarial: board papers, registers and letters',
        words:
          'minute book board meeting minutes AGM notice resolution share certificate register of members directors shareholders bank letter company book',
        page: 'compliance.secretarial',
        need: mayReadBook,
      },
    ],
  },
}
