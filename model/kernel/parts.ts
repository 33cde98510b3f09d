/** An answer whose events reach the page as they are made: a list, or what a generator yields. */
export type Parts<Event> = Iterable<Event> | AsyncIterable<Event>
