/*
 * Turns stored links and accounts into what the app shows, and takes a link apart again. A link's
 * connection lives in the kernel under `social:` plus the link's id. Whether an account is usable
 * is worked out at each read from that connection and the link's end, never stored. Disconnecting
 * goes the other way and changes the connection, the accounts and the scheduled posts within one
 * call.
 */
import type { SocialAccount, SocialLink } from '../../../model/social/methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo, disconnect } from '../../kernel/connections'
import { everyone } from '../../people'
import { Posts } from '../posts/posts'
import { Accounts, Links, type StoredAccount } from './account-records'
import { withdrawLink } from './withdraw'

export function links(call: ReadCall): SocialLink[] {
  return call
    .seen(Links)
    .find()
    .map(({ id, network, name, connectedBy, expiresAt }) => {
      const known = connectionTo(call, `social:${id}`)
      return {
        ...{ id, network, name, connected: Boolean(known), broken: isBroken(call, id), expiresAt },
        ...{ connectedBy: everyone(call).nameOf(connectedBy), lastError: known?.lastError ?? '' },
      }
    })
}

/** Its sign-in is over, or the network no longer takes it. */
function isBroken(call: ReadCall, link: string) {
  const known = connectionTo(call, `social:${link}`)
  const { expiresAt = '' } = call.records(Links).get(link) ?? {}
  // Both times are compared as text, which matches their order in time only while `expiresAt` has
  // the UTC form of `toISOString()`. An empty `expiresAt` has no end, and a link without a
  // connection is not broken, just not connected.
  return Boolean(known?.lastError || (known && expiresAt && expiresAt < call.now.toISOString()))
}

export const isUsable = (call: ReadCall, { link }: Pick<StoredAccount, 'link'>) =>
  Boolean(connectionTo(call, `social:${link}`)) && !isBroken(call, link)

export const accounts = (call: ReadCall): SocialAccount[] =>
  call
    .seen(Accounts)
    .find()
    .map(account => {
      const { id, network, name, kind, handle, picture, enabled, link: linkId } = account
      return { id, network, name, kind, handle, picture, enabled, usable: isUsable(call, account), linkId }
    })

/** Posts that waited for it lose it as a target; one without any left is a draft again. */
export function disconnectLink(call: ChangeCall, link: string) {
  // Has to come before `disconnect`, because it reads the tokens out of the connection.
  withdrawLink(call, link)
  disconnect(call, `social:${link}`)
  const gone = new Set<string>()
  for (const { id } of call.records(Accounts).find({ link })) {
    gone.add(id)
    // The account itself stays, so a later sign-in that brings the same place finds this link
    // through it.
    call.records(Accounts).change(id, { token: undefined })
  }
  let unscheduled = 0
  for (const { id, targets } of call.records(Posts).find({ status: 'scheduled' })) {
    const left = targets.filter(target => !gone.has(target))
    if (left.length === targets.length) continue
    // A post for a and b that loses b stays scheduled for a; a post for b alone becomes a draft
    // and is counted.
    const isDraft = !left.length
    call.records(Posts).change(id, { targets: left, ...(isDraft && { status: 'draft', publishAt: '' }) })
    if (isDraft) unscheduled++
  }
  return { unscheduled }
}
