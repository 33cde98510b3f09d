/** The same shuffled order each time for the same seed. */
export function inSeededOrder<Item>(items: readonly Item[], seed: string, keyOf: (item: Item) => string) {
  const placeOf = (item: Item) =>
    [...`${seed}${keyOf(item)}`].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 1_000_003, 7)
  return items.toSorted((one, other) => placeOf(one) - placeOf(other))
}
