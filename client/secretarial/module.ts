/*
 * Registers the company secretarial page with the client: where it loads from, where it stands in
 * the navigation and how search finds it. The menu entry and the search result both need
 * `READS_BOOK`, while the subpage has a need of its own.
 */
import { ALL_COMPLIANCE } from '../../model/people/access-levels'
import { READS_BOOK } from '../../model/secretarial/rights'
import type { ClientModule } from '../core/client-module'

/**
 * The key 'compliance.secretarial' ties the parts together and must be the same in the pages,
 * navigation, subpages and search.
 */
export const secretarial: ClientModule = {
  name: 'secretarial',
  areas: ['secretarial', 'signing', 'compliance', 'people'],
  pages: {
    'compliance.secretarial': {
      may: { area: 'cosec', module: 'compliance' },
      // Imported on demand, so the page's code isn't loaded with this module. The `then` unwraps
      // the named export.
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
          need: READS_BOOK,
        },
      ],
    },
  ],
  // whoever works in compliance and follows a link here reads whom to ask
  subpages: { 'compliance.secretarial': { need: { permission: ALL_COMPLIANCE } } },
  search: {
    pages: [
      {
        at: 19.6,
        label: 'Company secretarial: board papers, registers and letters',
        words:
          'minute book board meeting minutes AGM notice resolution share certificate register of members directors shareholders bank letter company book',
        page: 'compliance.secretarial',
        need: READS_BOOK,
      },
    ],
  },
}
