/** Spaces before lines. Those of a deeply nested file would fill the memory. */
const MOST_SPACES = 200_000_000

/** JSON as people read it; anything else as it is. */
export function indented(json: string) {
  try {
    const value: unknown = JSON.parse(json)
    return json.length * depthOf(value) > MOST_SPACES ? json : JSON.stringify(value, null, 2)
  } catch {
    return json
  }
}

function depthOf(value: unknown): number {
  if (typeof value !== 'object' || !value) return 0
  let deepest = 0
  for (const inner of Object.values(value)) deepest = Math.max(deepest, depthOf(inner))
  return deepest + 1
}
