import { ChartColumn } from 'lucide-react'
import { outranks } from '../../model/access'
import type { ClientModule } from '../core/client-module'
import { leadsNobody } from './leads-nobody'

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
      need: ({ role }, boot) => outranks(role, 'manager') && !leadsNobody(role, boot),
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
