export interface PeopleWaiting {
  'people.joiner': null
  /** to be checked by phone */
  'people.payout.check': null
  /** checked, and to be approved by an owner */
  'people.payout.approval': null
}
