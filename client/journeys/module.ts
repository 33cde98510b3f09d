import { LEADS_JOINERS } from '../../model/journeys/rights'
import type { ClientModule } from '../core/client-module'

export const journeys: ClientModule = {
  name: 'journeys',
  areas: ['training'],
  pages: {
    'training.board': {
      may: LEADS_JOINERS,
      load: () => import('./joiners/joiners-board-page').then(({ JoinersBoardPage }) => JoinersBoardPage),
    },
    'training.person': {
      load: () => import('./plan/joiner-plan-page').then(({ JoinerPlanPage }) => JoinerPlanPage),
    },
  },
  navigation: [
    {
      into: 'training',
      children: [{ at: 3, id: 't-board', label: 'Joiners', page: 'training.board', need: 'manager' }],
    },
  ],
  subpages: {
    'training.person': { under: 'training.board', detail: 'Joiner', noun: 'the joiner', need: 'member' },
  },
}
