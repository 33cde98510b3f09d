/** The list with the item, or without it if it was there. */
export const toggled = <Item>(list: readonly Item[], item: Item) =>
  list.includes(item) ? list.filter(other => other !== item) : [...list, item]
