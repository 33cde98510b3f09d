/*
 * Registers the journeys part of the client: its pages, navigation, home and profile cards, search
 * entries and subpage relations. It is plain data apart from the `load` functions, and the page
 * ids tie it together: navigation, search and subpages refer to the keys under `pages`, as do the
 * `go` calls elsewhere, so renaming one means changing them all.
 */
import { BUILDS_JOURNEYS, LEADS_JOINERS } from '../../model/journeys/rights'
import type { ClientModule } from '../core/client-module'

export const journeys: ClientModule = {
  name: 'journeys',
  areas: ['training'],
  pages: {
    'training.board': {
      may: LEADS_JOINERS,
      // The import runs only when `load` is called, so the page's code isn't pulled in with this
      // module. The `then` picks out the named export, because `import()` resolves to the whole
      // module and not to the component.
      load: () => import('./joiners/joiners-board-page').then(({ JoinersBoardPage }) => JoinersBoardPage),
    },
    'training.person': {
      // Has no `may` of its own, unlike its neighbours; its entry under `subpages` names 'member'
      // as the need.
      load: () => import('./plan/joiner-plan-page').then(({ JoinerPlanPage }) => JoinerPlanPage),
    },
    'training.journeys': {
      may: BUILDS_JOURNEYS,
      load: () => import('./list/journeys-page').then(({ JourneysPage }) => JourneysPage),
    },
    'training.journey': {
      may: BUILDS_JOURNEYS,
      load: () => import('./journey/journey-page').then(({ JourneyPage }) => JourneyPage),
    },
    'training.templates': {
      may: BUILDS_JOURNEYS,
      keepsStill: true,
      fillsWindow: true,
      load: () =>
        import('./builder/journey-builder-page').then(({ JourneyBuilderPage }) => JourneyBuilderPage),
    },
  },
  navigation: [
    {
      into: 'training',
      children: [
        { at: 3, id: 't-board', label: 'Joiners', page: 'training.board', need: 'manager' },
        { at: 5, id: 't-templates', label: 'Journeys', page: 'training.journeys', need: 'admin' },
      ],
    },
  ],
  home: [
    {
      at: 4,
      card: true,
      need: LEADS_JOINERS,
      load: () => import('./joiners/joiners-card').then(({ JoinersCard }) => JoinersCard),
    },
  ],
  profile: [
    {
      at: -1,
      rail: true,
      load: () => import('./plan/onboarding-card').then(({ OnboardingCard }) => OnboardingCard),
    },
  ],
  search: {
    pages: [
      { at: 13, label: 'Joiners', words: 'onboarding new people progress', page: 'training.board' },
      { at: 29, label: 'Journeys', words: 'onboarding plans steps', page: 'training.journeys' },
    ],
  },
  subpages: {
    'training.person': { under: 'training.board', detail: 'Joiner', noun: 'the joiner', need: 'member' },
    'training.journey': { under: 'training.journeys', detail: 'Journey', noun: 'the journey' },
    'training.templates': { under: 'training.journeys', noun: 'the journey builder' },
  },
}
