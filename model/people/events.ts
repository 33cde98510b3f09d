export interface PeopleEvents {
  /** approved after joining, or taken on again: they begin to work here */
  'person.joined': { person: string }
  /** their access is over: sessions, devices and open requests of theirs end */
  'person.left': { person: string }
  /** they never started: everything about them goes */
  'person.erased': { person: string }
}
