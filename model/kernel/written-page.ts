/** A page for people without the app that a module writes itself. */
export interface WrittenPage {
  status: number
  html: string
}
