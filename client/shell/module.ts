/*
 * Describes the shell to the app as a module like any other: its pages, their place in the
 * navigation and what search finds. Page code is imported inside load, so it is fetched only when
 * a page is asked for.
 */
import { House, Settings } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

/**
 * The at numbers set the order and may be fractions: 28.5 comes after 28 without renumbering. The
 * owner rule for the company page stands both on the page and on its navigation entry, so change
 * them together.
 */
export const shell: ClientModule = {
  name: 'shell',
  areas: ['core'],
  pages: {
    home: { load: () => import('./home/home-page').then(({ HomePage }) => HomePage) },
    'settings.company': {
      may: { role: 'owner' },
      load: () => import('./company/company-page').then(({ CompanyPage }) => CompanyPage),
    },
    'settings.account': {
      load: () => import('./account/account-page').then(({ AccountPage }) => AccountPage),
    },
    'account.delete': {
      // Search leads to the account page instead of here; this page is a subpage under it.
      load: () => import('./account/delete-account-page').then(({ DeleteAccountPage }) => DeleteAccountPage),
    },
  },
  subpages: {
    'account.delete': { under: 'settings.account', detail: 'Delete account', noun: 'account deletion' },
  },
  navigation: [
    { section: '', at: 1, id: 'home', label: 'Home', page: 'home', icon: House },
    {
      section: 'Admin',
      at: 3,
      id: 'settings',
      label: 'Settings',
      icon: Settings,
      desc: 'Your account and notifications; custom fields, prices, ad spend and connected apps',
      // the modules bring the others
      children: [
        { at: 0, id: 's-company', label: 'Company', page: 'settings.company', need: 'owner' },
        { at: 7, id: 's-account', label: 'My account', page: 'settings.account' },
      ],
    },
  ],
  search: {
    pages: [
      { at: 1, label: 'Home', page: 'home' },
      {
        at: 27,
        label: 'Company settings',
        words: 'address logo weekend',
        page: 'settings.company',
      },
      {
        at: 28,
        label: 'My account',
        words: 'password sign in out language time zone',
        page: 'settings.account',
      },
      {
        at: 28.5,
        label: 'Delete my account',
        words: 'close remove erase',
        page: 'settings.account',
      },
    ],
  },
}
