import { Target } from 'lucide-react'
import { IN_LEADS } from '../../model/leads/rights'
import type { ClientModule } from '../core/client-module'

export const leads: ClientModule = {
  name: 'leads',
  pages: {
    leads: { may: IN_LEADS },
    'leads.lead': { load: () => import('./profile/lead-page').then(({ LeadPage }) => LeadPage) },
    'leads.log': {
      keepsStill: true,
      fillsWindow: true,
      load: () => import('./after-call/after-call-page').then(({ AfterCallPage }) => AfterCallPage),
    },
  },
  subpages: {
    'leads.lead': {
      ...{ under: 'leads.list', detail: 'Lead', noun: 'the lead' },
      found: { icon: Target, tone: 'good' },
    },
  },
}
