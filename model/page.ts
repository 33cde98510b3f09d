/** One page of a long list. */
export interface Page<Item> {
  items: Item[]
  /** leads to the page behind this one, if there is one */
  next?: string
}

/** Which page of a long list is asked for. */
export interface PageAsked {
  /** the `next` of the page before; none for the first */
  after?: string | undefined
  limit?: number | undefined
}
