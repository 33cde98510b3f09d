import { joinNames } from '../../../model/names'
import { isSameText } from '../../../model/rich/merge-rich-docs'
import { RpcError } from '../../core/rpc'
import { ask } from '../../ui/ask'

interface Saving<Saved, Content> {
  /** what the changes were made to */
  saved: Saved
  edits: Partial<Content>
  /** what people call each part */
  parts: Record<keyof Content & string, string>
  read(): Promise<Saved>
  save(saved: Saved, edits: Partial<Content>): Promise<Saved>
}

/**
 * Saves changes to what several people write. What somebody else saved meanwhile stays; only where both changed the
 * same, it asks first, and answers nothing where theirs isn't to be replaced.
 */
export async function saveOver<Saved extends Content & { rev: number }, Content extends object>(
  saving: Saving<Saved, Content>,
): Promise<Saved | undefined> {
  const { saved, edits, parts, read, save } = saving
  try {
    return await save(saved, edits)
  } catch (failure) {
    if (!(failure instanceof RpcError && failure.code === 'stale')) throw failure
    const newest = await read()
    if (newest.rev === saved.rev) throw failure
    const names = Object.keys(edits) as (keyof Content & string)[]
    const both = new Set<string>()
    const laid = names.map(name => [
      name,
      laidOver(saved[name], edits[name], newest[name], () => both.add(parts[name])),
    ])
    if (both.size && !(await askToReplace([...both]))) return undefined
    return saveOver({ ...saving, saved: newest, edits: Object.fromEntries(laid) })
  }
}

const askToReplace = (both: string[]) =>
  ask({
    title: 'Save yours over theirs?',
    body: `Somebody else changed the ${joinNames(both)} as well while you had this open. Yours would take the place of theirs; all else they changed stays. To see theirs first, open it in another tab.`,
    confirm: 'Save mine',
    cancel: 'Not yet',
    tone: 'warn',
  })

/** What I changed, and else what they did. */
function laidOver(was: unknown, mine: unknown, theirs: unknown, onBoth: () => void): unknown {
  if (isSameText(mine, was)) return theirs
  if (isSameText(theirs, was) || isSameText(mine, theirs)) return mine
  if (hasFields(mine) && hasFields(theirs)) {
    const before = hasFields(was) ? was : {}
    const names = Object.keys({ ...theirs, ...mine })
    return Object.fromEntries(
      names.map(name => [name, laidOver(before[name], mine[name], theirs[name], onBoth)]),
    )
  }
  onBoth()
  return mine
}

const hasFields = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
