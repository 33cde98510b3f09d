/*
 * Describes the incentives area to the client: its pages and who may open them, the menu, the
 * subpages and the search entries. It is plain data apart from the `load` functions, which import
 * a page's code when they are called. The pieces refer to each other by page name, so a renamed
 * page must be renamed in the menu, `under` and search too. The menu entry as a whole depends on
 * EARNS_OR_RUNS, which turns guests away.
 */
import { BadgePercent } from 'lucide-react'
import { IN_INCENTIVES, RUNS_INCENTIVES, SEES_STATEMENTS } from '../../model/incentives/rights'
import type { ClientModule } from '../core/client-module'
import { EARNS_OR_RUNS } from './needs'

export const incentives: ClientModule = {
  name: 'incentives',
  pages: {
    incentives: {
      may: IN_INCENTIVES,
      // The pages are named exports, so `then` picks the component out of the imported module and
      // the promise yields the component itself.
      load: () => import('./home/incentives-home').then(({ IncentivesHome }) => IncentivesHome),
    },
    'incentives.statements': {
      may: SEES_STATEMENTS,
      load: () =>
        import('./statements/incentive-statements').then(({ IncentiveStatements }) => IncentiveStatements),
    },
    'incentives.statement': {
      // Without a `name` param this page shows the signed-in user's own statement.
      load: () => import('./statement/person-statement').then(({ PersonStatement }) => PersonStatement),
    },
    'incentives.scheme': {
      ...{ may: RUNS_INCENTIVES, keepsStill: true, fillsWindow: true },
      // The `id` param is either a scheme's own id, as the scheme list passes it, or the word
      // `new`, as the search action passes it.
      load: () => import('./designer/scheme-page').then(({ SchemePage }) => SchemePage),
    },
    'incentives.disputes': {
      may: SEES_STATEMENTS,
      load: () =>
        import('./questions/incentive-questions').then(({ IncentiveQuestions }) => IncentiveQuestions),
    },
    'incentives.people': {
      may: RUNS_INCENTIVES,
      load: () => import('./earners/who-can-earn-page').then(({ WhoCanEarnPage }) => WhoCanEarnPage),
    },
  },
  navigation: [
    {
      section: 'Pay',
      at: 2,
      id: 'incentives',
      label: 'Incentives',
      icon: BadgePercent,
      desc: 'Commission, bonuses and statements',
      need: EARNS_OR_RUNS,
      children: [
        { at: 1, id: 'i-home', label: 'Overview', page: 'incentives.home' },
        { at: 2, id: 'i-statements', label: 'Statements', page: 'incentives.statements', need: 'manager' },
        { at: 3, id: 'i-people', label: 'Who can earn', page: 'incentives.people', need: 'admin' },
        { at: 4, id: 'i-questions', label: 'Questions', page: 'incentives.disputes', need: 'manager' },
      ],
    },
  ],
  subpages: {
    'incentives.scheme': {
      ...{ under: 'incentives.home', noun: 'the scheme' },
      found: { icon: BadgePercent, tone: 'violet' },
    },
    'incentives.statement': {
      ...{ under: 'incentives.statements', detail: 'Statement', noun: 'the statement', need: EARNS_OR_RUNS },
      found: { icon: BadgePercent, tone: 'good' },
    },
  },
  search: {
    actions: [
      {
        ...{ at: 7, label: 'New incentive scheme', words: 'commission bonus contest', need: 'owner' },
        ...{ page: 'incentives.scheme', params: { id: 'new' } },
      },
    ],
    pages: [
      { at: 22, label: 'Incentives', words: 'commission bonus earnings', page: 'incentives.home' },
      {
        ...{ at: 23, label: 'Statements', words: 'incentives commission payout' },
        ...{ page: 'incentives.statements', need: 'manager' },
      },
    ],
  },
}
