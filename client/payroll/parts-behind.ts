import { clearReadCache } from '../core/read-cache'

interface Part {
  /** of what it was read from */
  mark?: string
}

/**
 * The other parts of a long list, side by side. None where somebody changed something in between: a person could be there
 * twice, or not at all, so the list is read anew.
 */
export async function partsBehind<Next extends Part>(
  first: Part,
  rest: string[],
  read: (after: string) => Promise<Next>,
) {
  const parts = await Promise.all(rest.map(read))
  if (parts.every(({ mark }) => mark === first.mark)) return parts
  clearReadCache()
  return undefined
}
