/*
 * Shows an account's picture in a circle, or the first letter of its name when there is no picture
 * or it failed to load, and lays the network's mark over the lower right corner.
 */
import { useState } from 'react'
import type { SocialAccount } from '../../../model/social/methods'
import { NetworkMark } from './network-mark'

type Shown = Pick<SocialAccount, 'name' | 'picture' | 'network'>

/** An account's picture as its network has it, with the network's mark. */
export function AccountAvatar({ account, size = 32 }: { account: Shown; size?: number }) {
  const { name, picture, network } = account
  // Keeps the address that failed rather than a flag, so a changed picture is tried again.
  const [broken, setBroken] = useState('')
  // Spreading the name splits it by code points, so an emoji in front isn't cut in half; a blank
  // name gives "?". At size 32 the letter is 13 pixels and the mark 15.
  return (
    <span className="relative inline-block shrink-0" style={{ width: size, height: size }}>
      {picture && picture !== broken ? (
        <img
          src={picture}
          alt=""
          referrerPolicy="no-referrer"
          draggable={false}
          onError={() => setBroken(picture)}
          className="size-full rounded-full object-cover ring-1 ring-line ring-inset"
        />
      ) : (
        <span
          aria-hidden="true"
          className="grid size-full place-items-center rounded-full bg-surface font-medium text-muted"
          style={{ fontSize: Math.round(size * 0.42) }}
        >
          {[...name.trim()][0]?.toUpperCase() ?? '?'}
        </span>
      )}
      <span className="absolute -right-1 -bottom-1">
        <NetworkMark network={network} size={Math.max(14, Math.round(size * 0.48))} />
      </span>
    </span>
  )
}
