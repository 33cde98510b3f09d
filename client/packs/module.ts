import { Package } from 'lucide-react'
import { SEES_PACKS } from '../../model/packs/rights'
import type { ClientModule } from '../core/client-module'

export const packs: ClientModule = {
  name: 'packs',
  pages: {
    packs: {
      may: SEES_PACKS,
      load: () => import('./packs-page').then(({ PacksPage }) => PacksPage),
    },
  },
  navigation: [
    {
      section: 'Admin',
      at: 2,
      id: 'packs',
      label: 'Industry packs',
      page: 'packs',
      icon: Package,
      need: 'admin',
    },
  ],
  search: {
    pages: [
      {
        at: 30,
        label: 'Industry packs',
        words: 'trade licence setup garments pharmacy shop',
        page: 'packs',
        need: 'admin',
      },
    ],
  },
}
