/*
 * Describes the insights module to the client: its page, a home block, a navigation entry and a
 * search entry. The last three share the need leadsPeople, so they appear and disappear together.
 */
import { ChartColumn } from 'lucide-react'
import { outranks } from '../../model/access'
import type { ClientModule, Need } from '../core/client-module'
import { leadsNobody } from './leads-nobody'

/**
 * Only an explicit false in manages hides the entries from a manager. As long as boot or its time
 * part is absent, they stay.
 */
const leadsPeople: Need = ({ role }, boot) => outranks(role, 'manager') && !leadsNobody(role, boot)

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
  // a link opens it for every manager, and says why it is empty
  subpages: { insights: { need: 'manager' } },
  search: {
    pages: [{ at: 50, label: 'People insights (HR dashboard)', page: 'insights', need: leadsPeople }],
  },
}
