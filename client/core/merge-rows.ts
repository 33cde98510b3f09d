/** Lays rows that were read anew over those that are known, in their places; the others stay the very same. */
export function mergeRows<Row extends { id: string }>(known: Row[], rows: Row[]) {
  const newest = new Map(rows.map(row => [row.id, row]))
  const merged = known.map(row => {
    const now = newest.get(row.id) ?? row
    newest.delete(row.id)
    return now
  })
  return { known: merged, added: [...newest.values()] }
}
