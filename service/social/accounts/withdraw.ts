import type { SignInNetwork } from '../../../model/social/networks'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { job } from '../../kernel/job'
import { Declined } from '../../kernel/outside/ask-service'
import type { Sealed } from '../../kernel/store/seal'
import { TOO_MANY } from '../networks/network-service'
import { appKeys, networkService } from '../networks/networks'
import { Links } from './account-records'

/** Gives back what the sign-ins of a deleted company open. */
export function leaveNetworks(call: ReadCall) {
  const opened = call
    .records(Links)
    .find()
    .map(({ id, network }) => ({ id, network, opens: tokensOf(call, id).map(token => call.unseal(token)) }))
  return (instead: ChangeCall) => {
    for (const { id, network, opens } of opened)
      withdrawLater(instead, id, { network, tokens: opens.map(token => instead.seal(token)) })
  }
}

/** The access is gone here at once; the network hears of it as soon as it can be reached. */
export const withdrawLink = (call: ChangeCall, link: string) =>
  withdrawLater(call, link, {
    network: call.records(Links).need(link).network,
    tokens: tokensOf(call, link),
  })

/** The one that renews first: it would open a new one. */
function tokensOf(call: ReadCall, link: string) {
  const { token, secrets } = connectionTo(call, `social:${link}`) ?? {}
  return [secrets?.refresh, token].filter(one => one !== undefined)
}

interface Withdrawn {
  network: SignInNetwork
  tokens: Sealed[]
}

function withdrawLater(call: ChangeCall, link: string, withdrawn: Withdrawn) {
  if (withdrawn.tokens.length) call.later(withdrawTokens, withdrawn, { key: link })
}

export const withdrawTokens = job<Withdrawn>('social.withdraw', {
  always: true,
  async prepare(call, { network, tokens }) {
    const keys = appKeys(call, network)
    const { withdraw } = networkService(call, network)
    if (!keys || !withdraw) return
    for (const token of tokens)
      await withdraw(keys, call.unseal(token)).catch(error => {
        // what the network no longer knows is withdrawn already
        if (!(error instanceof Declined) || !error.status || error.status === TOO_MANY) throw error
      })
  },
  run() {},
})
