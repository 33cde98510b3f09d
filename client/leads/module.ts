import { PhoneCall } from 'lucide-react'
import { IN_LEADS } from '../../model/leads/rights'
import type { ClientModule, PageEntry } from '../core/client-module'
import { RUNS_SALES, SELLS } from './needs'

const adSpend: PageEntry = {
  may: { role: 'member', area: 'leads', module: 'leads' },
  load: () => import('./ads/ad-spend-page').then(({ AdSpendPage }) => AdSpendPage),
}

export const leads: ClientModule = {
  name: 'leads',
  pages: {
    leads: { may: IN_LEADS },
    'leads.ads': adSpend,
    'leads.setup': {
      load: () => import('./setup/leads-setup-page').then(({ LeadsSetupPage }) => LeadsSetupPage),
    },
    settings: {
      load: () => import('./connectors/settings-tabs').then(({ SettingsTabs }) => SettingsTabs),
    },
    'settings.prices': {
      may: { role: 'member', area: 'leads', module: 'leads' },
      load: () => import('./prices/prices-page').then(({ PricesPage }) => PricesPage),
    },
    'settings.ads': adSpend,
    'settings.connectors': {
      may: { role: 'owner', module: 'leads' },
      load: () => import('./connectors/connectors-page').then(({ ConnectorsPage }) => ConnectorsPage),
    },
  },
  navigation: [
    {
      section: 'Operations',
      at: 0,
      id: 'leads',
      label: 'Leads',
      icon: PhoneCall,
      desc: 'Calls, follow-ups and the sales journey',
      need: SELLS,
      children: [
        { at: 6, id: 'l-ads', label: 'Ad spend', page: 'leads.ads', need: RUNS_SALES },
        { at: 7, id: 'l-setup', label: 'Setup', page: 'leads.setup', need: RUNS_SALES },
      ],
    },
    {
      into: 'settings',
      children: [
        { at: 1.3, id: 's-prices', label: 'Products and prices', page: 'settings.prices', need: 'admin' },
        { at: 1.5, id: 's-ads', label: 'Ad spend', page: 'settings.ads', need: 'admin' },
        { at: 1.7, id: 's-conn', label: 'Connectors', page: 'settings.connectors', need: 'owner' },
      ],
    },
  ],
  search: {
    pages: [
      { at: 24, label: 'Products and prices', page: 'settings.prices', need: 'admin' },
      { at: 32, label: 'Connectors', page: 'settings.connectors', need: 'owner' },
    ],
  },
}
