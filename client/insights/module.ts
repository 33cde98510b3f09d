import { ChartColumn } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

export const insights: ClientModule = {
  name: 'insights',
  areas: ['people', 'time'],
  pages: {
    insights: {
      may: { area: 'insights' },
      load: () => import('./insights-page').then(({ InsightsPage }) => InsightsPage),
    },
  },
  home: [
    {
      at: 6,
      need: 'manager',
      load: () => import('./home/home-people-section').then(({ HomePeopleSection }) => HomePeopleSection),
    },
  ],
  navigation: [
    {
      section: 'Insights',
      at: 1,
      id: 'insights',
      label: 'People insights',
      page: 'insights',
      icon: ChartColumn,
      need: 'manager',
    },
  ],
  search: { pages: [{ at: 50, label: 'People insights (HR dashboard)', page: 'insights' }] },
}
