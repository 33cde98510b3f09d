import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'

/** Many people may share one address of the network, so this is for machines only. */
export function limitSender({ office, sender, now }: OuterCall, what: string, most: number, minutes = 10) {
  if (!office.accounts.allows(`${what} ${sender.ip}`, most, { minutes }, now))
    refuse(
      minutes > 10
        ? 'Too many tries came from your network. Use another one, or try again later.'
        : 'Too many tries from here. Wait a few minutes.',
      'wait',
    )
}

/** A whole company may sign in from one network within an hour, but few people there mistype their codes. */
export function limitWrongCodes<T>(call: OuterCall, tryCode: () => T) {
  limitSender(call, 'wrong codes', 60, 60)
  const answer = tryCode()
  call.office.accounts.discount(`wrong codes ${call.sender.ip}`)
  return answer
}
