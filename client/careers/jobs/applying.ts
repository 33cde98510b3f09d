/** What is fetched once somebody may want to apply. */
export { ApplySheet } from './apply-sheet'
export { StartView } from './start-view'
