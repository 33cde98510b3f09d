export interface MoneyEvents {
  /** an entry was undone, corrected or deleted: what it was booked for waits again */
  'money.undone': { entry: string }
  /** another entry took the place of one that was undone for it */
  'money.corrected': { entry: string; by: string }
  /** somebody wrote down that commission was sent, or a bank's line says so */
  'money.commission': { entry: string }
  /** what pays salaries may have changed */
  'money.paidsalaries': null
  /** what a contact paid for shares changed */
  'money.forshares': { party: string }
}
