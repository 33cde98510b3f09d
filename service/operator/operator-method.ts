import { outer } from '../kernel/method'
import type { OuterCall } from '../kernel/outer-call'
import { operatorOf } from './operator-of'

type Options<Args extends unknown[], Answer> = Parameters<typeof outer<Args, Answer>>[0]

/** A method that answers nobody but operators. It lies outside all companies, their own too. */
export const forOperators = <Args extends unknown[], Answer>({ run, ...method }: Options<Args, Answer>) =>
  outer<Args, Answer>({
    ...method,
    run(call: OuterCall, ...args: Args) {
      operatorOf(call)
      return run(call, ...args)
    },
  } as Options<Args, Answer>)
