/*
 * Declares the social part of the client as data: its pages with the right each needs, its entries
 * in the navigation and its hits in the search. Page code is imported only when `load` is called,
 * so this declaration stays light to import.
 */
import { Share2 } from 'lucide-react'
import { CONNECTS_SOCIAL, IN_SOCIAL } from '../../model/social/rights'
import type { ClientModule } from '../core/client-module'

export const social: ClientModule = {
  name: 'social',
  pages: {
    social: {
      may: IN_SOCIAL,
      // `load` resolves to the component itself, so the named export is picked out of the imported
      // module.
      load: () => import('./planner/social-planner').then(({ SocialPlanner }) => SocialPlanner),
    },
    'social.campaigns': {
      may: IN_SOCIAL,
      load: () => import('./campaigns/campaigns-page').then(({ CampaignsPage }) => CampaignsPage),
    },
    'social.accounts': {
      may: CONNECTS_SOCIAL,
      // Connecting takes a right of its own, asked for here and again at the entry in the
      // navigation, so a change of one needs the other.
      load: () => import('./accounts/social-accounts').then(({ SocialAccounts }) => SocialAccounts),
    },
  },
  navigation: [
    {
      section: 'Operations',
      at: 4,
      id: 'social',
      label: 'Social',
      icon: Share2,
      desc: 'Schedule posts to LinkedIn, Facebook, Instagram, X, Pinterest and Reddit',
      need: IN_SOCIAL,
      children: [
        { at: 1, id: 'so-plan', label: 'Planner', page: 'social.plan' },
        { at: 2, id: 'so-campaigns', label: 'Campaigns', page: 'social.campaigns' },
        { at: 3, id: 'so-accounts', label: 'Accounts', page: 'social.accounts', need: CONNECTS_SOCIAL },
      ],
    },
  ],
  search: {
    pages: [
      { at: 50.4, label: 'Social: schedule posts', page: 'social.plan' },
      { at: 50.5, label: 'Social campaigns', page: 'social.campaigns' },
      {
        ...{ at: 50.6, page: 'social.accounts' },
        label: 'Social accounts: connect LinkedIn, Facebook, Instagram, X, Pinterest',
      },
    ],
  },
}
