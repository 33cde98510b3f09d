/*
 * Declares what the leads area adds to the client: its pages, menu lines, home sections and search
 * entries, with some pages and menu lines under Settings. It is plain data with functions for what
 * must wait: `load` imports a component when called and hands it over by its exported name, and a
 * `need` written as a function decides from the person.
 */
import { PhoneCall } from 'lucide-react'
import { IN_LEADS } from '../../model/leads/rights'
import type { ClientModule, PageEntry } from '../core/client-module'
import { RUNS_SALES, SELLS } from './needs'

/**
 * One entry for two page names, `leads.ads` and `settings.ads`, so that their rights and component
 * can't drift apart.
 */
const adSpend: PageEntry = {
  may: { role: 'member', area: 'leads', module: 'leads' },
  // Imported on call and not at the top, so the page's code isn't loaded along with this
  // declaration.
  load: () => import('./ads/ad-spend-page').then(({ AdSpendPage }) => AdSpendPage),
}

export const leads: ClientModule = {
  name: 'leads',
  pages: {
    leads: { may: IN_LEADS, load: () => import('./today/today-page').then(({ TodayPage }) => TodayPage) },
    'leads.journey': {
      // The phase card links here with a phase id as `ph`.
      load: () => import('./board/journey-board-page').then(({ JourneyBoardPage }) => JourneyBoardPage),
    },
    'leads.list': { load: () => import('./list/leads-list-page').then(({ LeadsListPage }) => LeadsListPage) },
    'leads.lead': {
      // Opened with a lead's `id`; it has no menu line of its own, and `subpages` places it under
      // the list.
      load: () => import('./profile/lead-profile-page').then(({ LeadProfilePage }) => LeadProfilePage),
    },
    'leads.log': {
      keepsStill: true,
      fillsWindow: true,
      load: () => import('./after-call/after-call-page').then(({ AfterCallPage }) => AfterCallPage),
    },
    'leads.team': { load: () => import('./team/team-page').then(({ TeamPage }) => TeamPage) },
    'leads.ads': adSpend,
    'leads.setup': {
      load: () => import('./setup/leads-setup-page').then(({ LeadsSetupPage }) => LeadsSetupPage),
    },
    settings: {
      load: () => import('./connectors/settings-tabs').then(({ SettingsTabs }) => SettingsTabs),
    },
    'settings.prices': {
      may: { role: 'member', area: 'leads', module: 'leads' },
      // The page's `may` is separate from the `need` of its menu line and of its search entry, so
      // a change in who gets it touches all three.
      load: () => import('./prices/products-page').then(({ ProductsPage }) => ProductsPage),
    },
    'settings.ads': adSpend,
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
        { at: 1, id: 'l-today', label: 'Today', page: 'leads.today' },
        { at: 2, id: 'l-journey', label: 'Journey', page: 'leads.journey' },
        { at: 3, id: 'l-list', label: 'All leads', page: 'leads.list' },
        { at: 4, id: 'l-team', label: 'Team', page: 'leads.team', need: RUNS_SALES },
        {
          ...{ at: 5, id: 'l-score', label: 'My score', page: 'leads.team' },
          // The complement of the Team line among those who sell: both open `leads.team`, but a
          // manager meets the one condition and any other seller this one, so nobody meets both.
          need: person => SELLS(person) && !RUNS_SALES(person),
        },
        { at: 6, id: 'l-ads', label: 'Ad spend', page: 'leads.ads', need: RUNS_SALES },
        { at: 7, id: 'l-setup', label: 'Setup', page: 'leads.setup', need: RUNS_SALES },
      ],
    },
    {
      into: 'settings',
      children: [
        { at: 1.3, id: 's-prices', label: 'Products and prices', page: 'settings.prices', need: 'admin' },
        { at: 1.5, id: 's-ads', label: 'Ad spend', page: 'settings.ads', need: 'admin' },
      ],
    },
  ],
  subpages: {
    'leads.lead': {
      ...{ under: 'leads.list', detail: 'Lead', noun: 'the lead' },
      found: { icon: PhoneCall, tone: 'good' },
    },
  },
  home: [
    {
      at: 3,
      hasPeriod: true,
      need: SELLS,
      load: () => import('./home/sales-section').then(({ SalesSection }) => SalesSection),
    },
    {
      at: 5,
      card: true,
      hasPeriod: true,
      // The owner role isn't enough; the person must work with leads too.
      need: person => person.role === 'owner' && SELLS(person),
      load: () => import('./home/commission-home-card').then(({ CommissionHomeCard }) => CommissionHomeCard),
    },
  ],
  search: {
    pages: [
      { at: 18, label: "Today's calls", page: 'leads.today', need: SELLS },
      { at: 18.5, label: 'All leads', page: 'leads.list', need: SELLS },
      { at: 24, label: 'Products and prices', page: 'settings.prices', need: 'admin' },
    ],
  },
}
