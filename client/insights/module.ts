import { ChartColumn } from 'lucide-react'
import { outranks } from '../../model/access'
import type { ClientModule, Need } from '../core/client-module'

const leadsPeople: Need = ({ role }) => outranks(role, 'manager')

export const insights: ClientModule = {
  name: 'insights',
  areas: ['people', 'time'],
  pages: {
    insights: {
      area: 'insights',
      load: () => import('./insights-page').then(({ InsightsPage }) => InsightsPage),
    },
  },
  home: [
    {
      at: 6,
      need: leadsPeople,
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
      need: leadsPeople,
    },
  ],
  search: { pages: [{ at: 50, label: 'People insights (HR dashboard)', page: 'insights' }] },
}
