import type { SignInNetwork } from '../../../model/social/networks'
import { IN_SOCIAL } from '../../../model/social/rights'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'
import type { Place } from '../networks/network-service'

/** A sign-in at a network; what opens it lies in the connection of the same id. */
interface StoredLink {
  network: SignInNetwork
  name: string
  /** a person's id */
  connectedBy: string
  /** a moment; empty for one without an end */
  expiresAt: string
}

export const Links = kind<StoredLink>('social_link', {
  area: 'social',
  seenBy: seenWith(IN_SOCIAL),
  download: false,
})

export interface StoredAccount extends Omit<Place, 'token'> {
  link: string
  enabled: boolean
  token?: Sealed | undefined
}

export const Accounts = kind<StoredAccount>('social_account', {
  area: 'social',
  seenBy: seenWith(IN_SOCIAL),
  download: false,
  columns: ['link'],
  indexes: [['link']],
})
