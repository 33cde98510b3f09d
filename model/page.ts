/** One page of a long list. */
export interface Page<Item> {
  items: Item[]
  /** leads to the page behind this one, if there is one */
  next?: string | undefined
  /** of all pages together, where a screen says so */
  total?: number
}

/** So many items a page has unless told otherwise. */
export const PAGE_LENGTH = 100
/** So many items can be asked for at once, to hand out a whole list. */
export const LONGEST_PAGE = 1000

/** Which page of a long list is asked for. */
export interface PageAsked {
  /** the `next` of the page before; none for the first */
  after?: string | undefined
  limit?: number | undefined
}
