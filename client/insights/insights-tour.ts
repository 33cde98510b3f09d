/*
 * Registers the tour of the insights page when the module is imported; nothing is exported.
 */
import { registerTour } from '../ui/tours'

// `in-filters` is the toolbar's `data-tour` value, so renaming one means renaming the other.
registerTour('insights', 'People insights', [
  {
    at: 'in-filters',
    title: 'Filter',
    body: 'Pick the period and a team. Every chart follows.',
    result: 'Hover any chart for detail; the table button shows the numbers.',
  },
  {
    at: 'in-kpis',
    title: 'The numbers that matter',
    body: 'Headcount, attendance, punctuality, attrition and tenure, then what needs action. Click a tile to open the page behind it.',
    result: 'What stands out puts the findings in plain words.',
  },
])
