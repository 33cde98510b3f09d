/*
 * Registers the guided tour for the People CSV sheet as soon as the module is loaded. The name
 * "connector.csv" must match the sheet's tour, and each "at" a marker in the sheet's markup. The
 * steps cover both tabs, though only one tab's markers are on the page at a time.
 */
import { registerTour } from '../../ui/tours'

registerTour('connector.csv', 'People CSV', [
  {
    at: 'csv-tabs',
    title: 'Import or export',
    body: 'Import invites many people at once; Export downloads your team.',
  },
  {
    at: 'csv-steps',
    title: 'What the file needs',
    body: "One person per row, with at least name, email and what they'll do.",
  },
  {
    at: 'csv-template',
    title: 'Start from the template',
    body: 'Download it, fill it in Excel or Google Sheets, save as CSV.',
  },
  {
    at: 'csv-file',
    title: 'Upload it',
    body: 'Choose the file or drop it here. Then check each column landed in the right place.',
    result: 'VexoKX checks every row before anyone is invited.',
  },
  { at: 'csv-cols', title: 'Pick columns', body: 'Tick what to include in the download.' },
  {
    at: 'csv-sealed',
    title: 'Sealed details',
    body: 'NID, bank and TIN are off unless you pick them and give a reason.',
    result: "Each value you download is logged on that person's profile.",
  },
])
