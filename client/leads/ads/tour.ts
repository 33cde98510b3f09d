/*
 * Registers the guided tour of the ad spend page when the module is imported.
 */
import { registerTour, type TourStep } from '../../ui/tours'

/**
 * Each at must match a data-tour mark on the page, or the tour prop of the week list. Some marks
 * are not always there: the one for connecting Meta needs an owner and no connection, and the
 * form's need somebody who may write.
 */
const STEPS: TourStep[] = [
  {
    at: 'ads-week',
    title: 'Pick the week',
    body: 'Weeks follow your days off (set in Prices). Use the arrows to go back.',
    result: 'What you save goes to that week.',
  },
  {
    at: 'ads-rows',
    title: 'What you spent',
    body: 'One line per source: where, which ad, and the amount.',
    result: 'The same source and ad again replaces it.',
  },
  {
    at: 'ads-another',
    title: 'More than one source',
    body: 'Add a line for each place you paid for leads.',
    result: 'All lines save together.',
  },
  {
    at: 'ads-save',
    title: 'Save the week',
    body: 'Saves every line for the week you picked.',
    result: 'Cost per lead and per customer update.',
  },
  {
    at: 'ads-list',
    title: 'Spend by week',
    body: 'Newest first. Tap a week to see or remove each source.',
    result: 'Lines from Meta are marked.',
  },
  {
    at: 'ads-meta',
    title: 'Connect Meta Ads',
    body: 'Owners can pull Facebook and Instagram spend in every morning.',
    result: 'No more typing it in each week.',
  },
]

// The same steps are registered under both page names, so a change to them shows in both.
for (const page of ['leads.ads', 'settings.ads']) registerTour(page, 'Ad spend', STEPS)
