export interface PeopleEvents {
  /** their access is over: sessions, devices and open requests of theirs end */
  'person.left': { person: string }
}
