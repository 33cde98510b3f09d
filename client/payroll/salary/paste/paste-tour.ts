/*
 * Words of the tour that the paste panel shows; a step's `at` is the `data-tour` mark of an
 * element in PasteSheet, so 'paste-area' and 'paste-go' have to change in both places together.
 */
import type { TourSpec } from '../../../ui/tours'

export const PASTE_TOUR: TourSpec = {
  title: 'Paste from Excel',
  steps: [
    {
      title: 'Copy from your salary sheet',
      body: 'Select the rows in Excel, name first, and copy them. The (i) under the title lists the columns.',
      result: 'Heading and sample rows are skipped.',
    },
    {
      at: 'paste-area',
      title: 'Paste them here',
      body: 'Paste straight in; tabs between columns are kept.',
      result: 'Lines without a name are skipped and listed.',
    },
    {
      at: 'paste-go',
      title: 'Add them',
      body: 'Adds new rows and updates any whose TIN is already here.',
      result: 'Check them, then save.',
    },
  ],
}
