/*
 * Holds the answers of one joining step from typing to saving. Changes are kept apart from the
 * saved values, stored for the tab under a key made of the joiner's and the step's, and laid over
 * the saved values on each render. Saving sends the answers given to it and, after success, clears
 * the stored changes before the updated joiner is passed on.
 */
import type { Joiner } from '../../../../model/people/joining'
import type { ArgsOf } from '../../../../model/rpc'
import { personalTabStorage } from '../../../core/personal-storage'
import { useSaving } from '../../../ui/form/use-saving'
import type { JoinApi } from './use-join-api'
import { useTabState } from './use-tab-state'

export interface JoinStepProps {
  join: JoinApi
  joiner: Joiner
  onBack(): void
  onSaved(joiner: Joiner): void
}

/**
 * The third argument of 'join.save', after the key and the step.
 */
type Answers = ArgsOf<'join.save'>[2]
/**
 * The names of the fields that hold text, so entry can't be asked for a nested value such as the
 * payout.
 */
type TextsOf<Typed> = { [Key in keyof Typed]: Typed[Key] extends string ? Key : never }[keyof Typed]

/** What is typed in a step, over what was saved before; it's kept until the service has it. */
export function useJoinStep<Typed extends object>(
  step: number,
  { join, onSaved }: JoinStepProps,
  saved: Typed,
) {
  const key = `join.${join.keptAs}.${step}`
  const [changes, setChanges] = useTabState<Partial<Typed>>(key, {})
  // A changed field wins even when it's now empty, so clearing a saved text isn't undone by the
  // saved one.
  const typed: Typed = { ...saved, ...changes }
  const change = (part: Partial<Typed>) => setChanges(now => ({ ...now, ...part }))
  const entry = (name: TextsOf<Typed>) => ({
    value: typed[name] as string,
    onChange: (text: string) => change({ [name]: text } as Partial<Typed>),
  })

  const { busy, error, save: send } = useSaving()
  const save = (answers: Answers) =>
    send(
      () => join.call('join.save', step, answers),
      joiner => {
        // Done only after success: when the call fails, what was typed is still there to send
        // again.
        personalTabStorage.set(key, undefined)
        onSaved(joiner)
      },
    )
  return { typed, change, entry, busy, error, save }
}
