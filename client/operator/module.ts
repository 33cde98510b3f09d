/*
 * Hooks the operator page into the client. Its code is imported when the page is loaded, and the
 * page, its menu entry and its search entry share one condition.
 */
import { ShieldUser } from 'lucide-react'
import type { ClientModule, Need } from '../core/client-module'

/**
 * The person is ignored: the boot data decides.
 */
const OPERATORS: Need = (_person, boot) => boot.operator

export const operator: ClientModule = {
  name: 'operator',
  areas: [],
  pages: { ops: { load: () => import('./ops-page').then(({ OpsPage }) => OpsPage) } },
  subpages: { ops: { need: OPERATORS } },
  navigation: [
    {
      section: 'Belvane',
      at: 1,
      id: 'ops',
      label: 'Belvane admin',
      page: 'ops',
      icon: ShieldUser,
      need: OPERATORS,
    },
  ],
  search: { pages: [{ at: 38, label: 'Belvane admin', page: 'ops', need: OPERATORS }] },
}
