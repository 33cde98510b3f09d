import type { Seen } from '../../model/as-seen'
import type { AnswerOf, ArgsOf, MethodName } from '../../model/rpc'
import type { Ask } from './call'
import { refuse } from './refusal'
import { whereOpen } from './where-open'

/** Ties what it told to what the method answers. */
export const seenIn = <Name extends MethodName>(
  fn: Name,
  args: ArgsOf<Name>,
  told: PartOf<AnswerOf<Name>>,
): Seen => ({ fn, args, told })

type PartOf<Answer> = Answer extends readonly (infer One)[]
  ? PartOf<One>[]
  : Answer extends object
    ? { [Name in keyof Answer]?: PartOf<Answer[Name]> }
    : Answer

export async function isAsSeen(ask: Ask, seen: Seen | undefined) {
  return !seen || tells(await whereOpen(ask(seen.fn as MethodName, ...(seen.args as never))), seen.told)
}

/** For a yes that comes later: by then somebody else may have gone on with it. */
export async function checkAsSeen(ask: Ask, seen: Seen | undefined) {
  if (!(await isAsSeen(ask, seen)))
    refuse(
      'This has changed since you saw it, so it stays as it is now. Ask again if you still want it.',
      'stale',
    )
}

/** Of a list, the order may change and more may come. */
function tells(answer: unknown, told: unknown): boolean {
  if (Array.isArray(told))
    return Array.isArray(answer) && told.every(one => answer.some(other => tells(other, one)))
  if (typeof told !== 'object' || !told) return answer === told
  return Object.entries(told).every(([name, value]) =>
    tells((answer as typeof told & Record<string, unknown>)?.[name], value),
  )
}
