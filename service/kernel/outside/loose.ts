/** Answers of other services hold what they like: what isn't there, or is something else, reads as nothing. */
export function part(answer: unknown, path: string): unknown {
  return path
    .split('.')
    .reduce<unknown>(
      (inner, name) =>
        typeof inner === 'object' && inner !== null ? (inner as Record<string, unknown>)[name] : undefined,
      answer,
    )
}

export function textAt(answer: unknown, path: string) {
  const found = part(answer, path)
  return typeof found === 'string' ? found : typeof found === 'number' ? String(found) : ''
}

export const numberAt = (answer: unknown, path: string) => Number(textAt(answer, path)) || 0

export function listAt(answer: unknown, path = ''): unknown[] {
  const found = path ? part(answer, path) : answer
  return Array.isArray(found) ? found : []
}
