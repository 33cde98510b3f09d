/*
 * Registers outreach with the client: its pages, its navigation entries and what search finds.
 * Page code is imported only when a page is loaded, so this module stays light. Setup asks for a
 * narrower right than the rest, both as a page and in the navigation.
 */
import { Megaphone } from 'lucide-react'
import { IN_OUTREACH, RUNS_OUTREACH } from '../../model/outreach/rights'
import type { ClientModule } from '../core/client-module'

export const outreach: ClientModule = {
  name: 'outreach',
  pages: {
    outreach: {
      may: IN_OUTREACH,
      // The loader hands on the component itself, so the named export is taken out of the imported
      // module.
      load: () => import('./plans/plans-page').then(({ OutreachPlansPage }) => OutreachPlansPage),
    },
    'outreach.activity': {
      may: IN_OUTREACH,
      load: () => import('./activity/activity-page').then(({ OutreachActivity }) => OutreachActivity),
    },
    'outreach.setup': {
      may: RUNS_OUTREACH,
      // The right is repeated at the navigation entry; changing one alone would show a link to a
      // page that may not be opened, or hide one that may.
      load: () => import('./setup/setup-page').then(({ OutreachSetup }) => OutreachSetup),
    },
  },
  navigation: [
    {
      section: 'Operations',
      at: 3,
      id: 'outreach',
      label: 'Outreach',
      icon: Megaphone,
      desc: 'AI calls, WhatsApp and email to applicants and leads',
      need: IN_OUTREACH,
      children: [
        { at: 1, id: 'o-plans', label: 'Plans', page: 'outreach.plans' },
        { at: 2, id: 'o-activity', label: 'Activity', page: 'outreach.activity' },
        { at: 3, id: 'o-setup', label: 'Setup', page: 'outreach.setup', need: RUNS_OUTREACH },
      ],
    },
  ],
  search: {
    pages: [
      { at: 50.1, label: 'Outreach plans', page: 'outreach.plans' },
      { at: 50.2, label: 'Outreach activity', page: 'outreach.activity' },
      { at: 50.3, label: 'Outreach setup: AI calls and WhatsApp', page: 'outreach.setup' },
    ],
  },
}
