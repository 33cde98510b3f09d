export interface GradesWaiting {
  /** a promotion, an increment or a team's yearly increments that somebody proposed */
  'grades.proposal': null
  /** an offer for a job that is outside its grade's band */
  'grades.offer': null
}
