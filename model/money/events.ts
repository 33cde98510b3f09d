export interface MoneyEvents {
  /** an entry was undone, corrected or deleted: what it was booked for waits again */
  'money.undone': { entry: string }
}
