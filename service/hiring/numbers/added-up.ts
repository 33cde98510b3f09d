/**
 * Counts of several parts as one: numbers add up, those of a `Uint32Array` place by place, and lists follow each other. Of
 * anything else, such as a title, the last one stands.
 */
export function addedUp<Counts>(parts: readonly Counts[]): Counts {
  return (parts.length === 1 ? parts[0] : together(parts)) as Counts
}

function together(parts: readonly unknown[]): unknown {
  const [first] = parts
  if (typeof first === 'number') return (parts as number[]).reduce((sum, one) => sum + one, 0)
  // `flat` takes ten times as long
  if (Array.isArray(first)) return first.concat(...parts.slice(1))
  if (first instanceof Uint32Array) return placeByPlace(parts as Uint32Array[])
  if (first instanceof Map) return byName(parts as Map<unknown, unknown>[])
  if (first instanceof Object)
    return Object.fromEntries(
      Object.keys(first).map(name => [
        name,
        addedUp(parts.map(part => (part as typeof first)[name as never])),
      ]),
    )
  return parts.at(-1)
}

function byName(parts: Map<unknown, unknown>[]) {
  const named = new Map<unknown, unknown[]>()
  for (const part of parts)
    for (const [name, one] of part) {
      const own = named.get(name)
      if (own) own.push(one)
      else named.set(name, [one])
    }
  return new Map([...named].map(([name, own]) => [name, addedUp(own)]))
}

function placeByPlace(parts: Uint32Array[]) {
  const sum = new Uint32Array(parts[0]?.length ?? 0)
  for (const part of parts) for (let at = 0; at < sum.length; at++) sum[at] = (sum[at] ?? 0) + (part[at] ?? 0)
  return sum
}
