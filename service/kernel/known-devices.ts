import type { ReadCall } from './call'
import { hashOf } from './ids'
import type { Sender } from './outer-call'

/** Whose tries to sign in count together. */
export interface Trier {
  from: string
  /** signed in to this address before, with the key it keeps */
  isKnown: boolean
}

type At = Pick<ReadCall, 'office' | 'now'>

const KNOWN_FOR = 2 * 365 * 86_400_000

/**
 * A device that signed in to an address before has tries of its own for that one, so that whoever shares its network,
 * or asks for codes to the same address, can't use them up. All others count by their address in the network.
 */
export function trierOf({ office, now, sender }: At & { sender: Sender }, email: string, device = ''): Trier {
  const hash = hashOf(`${device} ${email}`)
  const isKnown = Boolean(
    device &&
      office.accounts.db.get(
        'SELECT 1 FROM known_device WHERE hash = ? AND until > ?',
        hash,
        now.toISOString(),
      ),
  )
  return { from: isKnown ? hash : sender.ip, isKnown }
}

/** After a right code: only a hash of both stays, which tells nobody who signs in where. */
export function rememberDevice({ office: { accounts }, now }: At, email: string, device = '') {
  if (!device) return
  accounts.db.run('DELETE FROM known_device WHERE until <= ?', now.toISOString())
  accounts.db.run(
    'INSERT OR REPLACE INTO known_device (hash, until) VALUES (?, ?)',
    hashOf(`${device} ${email}`),
    new Date(now.getTime() + KNOWN_FOR).toISOString(),
  )
}
