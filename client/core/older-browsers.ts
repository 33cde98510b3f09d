/** Adds what browsers of a few years ago lack, such as Chrome 109, the last for Windows 7, and Safari 16: it loads first. */
function add(to: object, methods: Record<string, (...given: never[]) => unknown>) {
  for (const [name, value] of Object.entries(methods))
    if (!(name in to)) Object.defineProperty(to, name, { value, writable: true, configurable: true })
}

add(Array.prototype, {
  toSorted(this: unknown[], compare?: (one: unknown, other: unknown) => number) {
    return [...this].sort(compare)
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
  toSpliced(this: unknown[], ...change: [number, number, ...unknown[]]) {
    const copy = [...this]
    copy.splice(...change)
    return copy
  },
  with(this: unknown[], at: number, value: unknown) {
    const copy = [...this]
    copy.splice(at, 1, value)
    return copy
  },
})

add(URL, {
  canParse(link: string, base?: string) {
    try {
      return Boolean(new URL(link, base))
    } catch {
      return false
    }
  },
})

export {}
