/*
 * Holds the words of two guided tours as plain data, one for adding a person and one for the
 * profile. A step's `at` is matched to the `data-tour` name of an element on the screen, as
 * `SheetHeading` sets for 'pr-details', so a name has to change in both places at once. Steps
 * stand in the order they are told.
 */
import type { TourSpec } from '../../ui/tours'

/**
 * The first step has no `at`: it introduces the sheet as a whole before the next two point at its
 * choices.
 */
export const ADD_TOUR: TourSpec = {
  title: 'Add someone',
  steps: [
    {
      title: 'Everyone you pay',
      body: 'Each person needs a profile once: TIN, usual pay and bank.',
      result: 'Then every month fills itself in.',
    },
    {
      at: 'ap-team',
      title: 'A teammate',
      body: 'Pick someone already on the team.',
      result: 'Requests reach them in the app.',
    },
    {
      at: 'ap-other',
      title: 'Someone else',
      body: "For people who don't use the app.",
      result: 'You fill in their profile by hand.',
    },
  ],
}

/**
 * 'pr-tax' sits on the "Bank and deductions" heading. The "Tax" heading has no name of its own, so
 * that step speaks for both.
 */
export const PROFILE_TOUR: TourSpec = {
  title: 'Profile',
  steps: [
    {
      at: 'pr-docs',
      title: 'Pay slip and certificate',
      body: 'Make their pay slip for a month, or a salary certificate for a tax return, bank or visa.',
      result: 'Print it, or email it to them.',
    },
    {
      at: 'pr-etds',
      title: 'eTDS files',
      body: 'One file per saved month. Download it, or tap the month to open that salary sheet.',
      result: 'Upload it in eTDS › Salary TDS.',
    },
    {
      at: 'pr-details',
      title: 'Details',
      body: 'Name, TIN, job, joining month, email and staff ID.',
      result: "They're printed on every pay document.",
    },
    {
      at: 'pr-pay',
      title: 'Usual monthly pay',
      body: "What they're normally paid. Bonuses usually stay at 0 here.",
      result: 'Every new month starts from it.',
    },
    {
      at: 'pr-tax',
      title: 'Bank, deductions and tax',
      body: "Bank details, PF and loan, the tax threshold and whether they're added in eTDS.",
      result: 'TDS suggestions use these.',
    },
    {
      at: 'pr-status',
      title: 'Works here or left',
      body: 'Mark someone as left when they go.',
      result: 'New months start without them.',
    },
  ],
}
