import { useMemo } from 'react'
import type { AnswerOf, ArgsOf, MethodName } from '../../../../model/rpc'
import { RpcError, rpc } from '../../../core/rpc'

type JoinMethod = Extract<MethodName, `join.${string}`>
type RestOf<Args extends unknown[]> = Args extends [key: string, ...rest: infer Rest] ? Rest : never

/** What the joining steps ask of the service, in the name of whoever holds the key. */
export interface JoinApi {
  /** under which this device keeps what isn't saved yet */
  keptAs: string
  call<Name extends JoinMethod>(fn: Name, ...args: RestOf<ArgsOf<Name>>): Promise<AnswerOf<Name>>
}

/** A key that ran out is renewed where that can be done, and the call made once more. */
export function useJoinApi(first: string, keptAs: string, renew?: () => Promise<string>): JoinApi {
  return useMemo(() => {
    let key = first
    const ask = (fn: JoinMethod, args: unknown[]) => rpc(fn, ...([key, ...args] as never)) as Promise<never>
    return {
      keptAs,
      async call(fn, ...args) {
        try {
          return await ask(fn, args)
        } catch (failure) {
          if (!renew || !(failure instanceof RpcError && failure.code === 'expired')) throw failure
          key = await renew()
          return ask(fn, args)
        }
      },
    }
  }, [first, keptAs, renew])
}
