/** Values in the order in which they first came, each once. */
export function numbered<T>() {
  const places = new Map<string, number>()
  const list: T[] = []
  return {
    list,
    place(value: T) {
      const key = JSON.stringify(value)
      const known = places.get(key)
      if (known !== undefined) return known
      places.set(key, list.length)
      return list.push(value) - 1
    },
  }
}
