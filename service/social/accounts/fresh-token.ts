import type { ChangeCall } from '../../kernel/call'
import { connectionTo, noteRun } from '../../kernel/connections'
import { job } from '../../kernel/job'
import { Declined } from '../../kernel/outside/ask-service'
import { isStale, keepTokens, type Opened } from '../../kernel/outside/tokens'
import { TOO_MANY } from '../networks/network-service'
import { appKeys, networkService } from '../networks/networks'
import { TOO_LATE } from '../too-late'
import { Links } from './account-records'

/**
 * Asks for a new token before the old one ends. Some are good once: the answer is kept before anything is sent with it, and
 * one link renews one at a time, as jobs of a name do.
 */
export const renewToken = job<{ link: string }, { opened?: Opened; error?: string }>('social.renew', {
  // the next post asks for it again
  missed: {
    after: TOO_LATE,
    run(call, all) {
      for (const { link } of all) call.tell('social.renewed', { link, isTooLate: true })
    },
  },
  async prepare(call, { link }) {
    const found = call.records(Links).get(link)
    const refresh = connectionTo(call, `social:${link}`)?.secrets?.refresh
    const keys = found && appKeys(call, found.network)
    const renew = found && networkService(call, found.network).renew
    if (!refresh || !keys || !renew || !isStale(call, `social:${link}`)) return {}
    try {
      return { opened: await renew(keys, call.unseal(refresh)) }
    } catch (error) {
      // whatever else went wrong passes, and is tried again
      if (error instanceof Declined && error.status && error.status !== TOO_MANY)
        return { error: error.message }
      throw error
    }
  },
  run(call, { link }) {
    const { opened, error } = call.prepared
    // disconnected meanwhile, it stays so
    if (opened && connectionTo(call, `social:${link}`)) keepTokens(call, `social:${link}`, opened)
    if (error) noteRun(call, `social:${link}`, { error })
    call.tell('social.renewed', { link })
  },
})

/** One that is under way serves whatever waits for it. */
export function renewSoon(call: ChangeCall, link: string) {
  if (!call.isDue(renewToken, link)) call.later(renewToken, { link }, { key: link })
}
