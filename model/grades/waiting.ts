export interface GradesWaiting {
  /** a promotion, an increment or a team's yearly increments that somebody proposed */
  'grades.proposal': null
}
