/*
 * Holds the words of one guided tour that serves both the panel for one person and the panel for a
 * whole month's slips.
 */
import type { TourSpec } from '../../ui/tours'

/**
 * Each `at` matches a `data-tour` or `tour` value in the panels, so the two must be renamed
 * together. No panel has all the places: `doc-purpose` belongs to certificates and letters,
 * `doc-list` to the slips of a month.
 */
export const PAY_DOC_TOUR: TourSpec = {
  title: 'Pay documents',
  steps: [
    {
      at: 'doc-purpose',
      title: "What it's for",
      body: "Tax return shows the year's salary and TDS. The other confirms the job and pay only.",
      result: 'The certificate changes to match.',
    },
    {
      at: 'doc-period',
      title: 'Which period',
      body: 'Pick the month or income year, and the date the salary was paid.',
      result: 'The figures come from the saved salary months.',
    },
    {
      at: 'doc-ch',
      title: 'Tax deposit',
      body: 'Copy the challan number and date from the receipt.',
      result: 'Every document for that month fills it in.',
    },
    {
      at: 'doc-sign',
      title: 'Date, seal and signer',
      body: 'Set the date of issue and choose whether to add the company seal.',
      result: 'Signed by the people in Signatures and seal.',
    },
    {
      at: 'doc-list',
      title: 'Who gets one',
      body: 'Everyone saved for this month, with the email each slip goes to.',
      result: 'A copy of each is kept in Documents.',
    },
    {
      at: 'doc-send',
      title: 'Open or email',
      body: 'Open it to print or save as PDF, or email the PDF to them.',
      result: 'A copy goes to Documents.',
    },
  ],
}
