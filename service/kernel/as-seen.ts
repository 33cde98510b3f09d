import type { Seen } from '../../model/as-seen'
import type { AnswerOf, ArgsOf, MethodName } from '../../model/rpc'
import type { Ask } from './call'
import { refuse } from './refusal'
import { MADE, type UndoCall } from './skill'
import { whereOpen } from './where-open'

/** Ties what it told to what the method answers. */
export const seenIn = <Name extends MethodName>(
  fn: Name,
  args: ArgsOf<Name>,
  told: PartOf<AnswerOf<Name>>,
): Seen => ({ fn, args, told })

/** For what is only there once it is made, or is changed further by the method itself; of a list, only what was made. */
export const leftIn = <Name extends MethodName>(
  fn: Name,
  args: ArgsOf<Name>,
  names: (keyof OneOf<AnswerOf<Name>> & string)[],
): NonNullable<UndoCall['asLeft']> => ({ fn, args, names })

/** The undo of what was just done, which holds until somebody else goes on with it. */
export async function undoOnceDone(
  ask: Ask,
  { asLeft, ...undo }: UndoCall,
  made: unknown,
): Promise<UndoCall> {
  const call = withMade(undo, made)
  if (!asLeft) return call
  const { fn, args, names } = withMade(asLeft, made)
  // it is done, whether or not it can be looked at
  const left: unknown = await ask(fn, ...(args as never)).catch(() => undefined)
  const partOf = (one: object) =>
    Object.fromEntries(names.map(name => [name, (one as Record<string, unknown>)[name] ?? null]))
  const told = Array.isArray(left)
    ? left.flatMap(one => (one.id === made ? { id: made, ...partOf(one) } : []))
    : left
      ? partOf(left)
      : null
  return { ...call, seen: { fn, args, told } }
}

/** What was made takes its place wherever it is meant. */
function withMade<Part>(part: Part, made: unknown): Part {
  if (part === MADE) return made as Part
  if (typeof part !== 'object' || !part) return part
  if (Array.isArray(part)) return part.map(one => withMade(one, made)) as Part
  return Object.fromEntries(Object.entries(part).map(([name, one]) => [name, withMade(one, made)])) as Part
}

type OneOf<Answer> = Answer extends readonly (infer One)[] ? One : Answer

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

/** Of a list, the order may change and more may come, unless there was nothing. */
function tells(answer: unknown, told: unknown): boolean {
  if (Array.isArray(told))
    return (
      Array.isArray(answer) &&
      (told.length > 0 || !answer.length) &&
      told.every(one => answer.some(other => tells(other, one)))
    )
  if (typeof told !== 'object' || !told) return answer === told
  // what was empty may be left out
  return (
    typeof answer === 'object' &&
    answer !== null &&
    Object.entries(told).every(([name, value]) =>
      tells((answer as Record<string, unknown>)[name] ?? null, value ?? null),
    )
  )
}
