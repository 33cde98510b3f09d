const indexes = new WeakMap<readonly Named[], Map<string, Named>>()
interface Named {
  id: string
}

/**
 * Finds a record in a list of the boot record, such as its people, at once: rows ask for thousands of them. A list is
 * replaced when it changes, never changed itself.
 */
export function findById<Row extends Named>(rows: readonly Row[], id: string) {
  let index = indexes.get(rows)
  if (!index) {
    index = new Map(rows.map(row => [row.id, row]))
    indexes.set(rows, index)
  }
  return index.get(id) as Row | undefined
}
