/** A long list in shares of at most `size`, each small enough to be dealt with at once. */
export const inShares = <Item>(items: Item[], size: number): Item[][] =>
  items.flatMap((_item, at) => (at % size ? [] : [items.slice(at, at + size)]))
