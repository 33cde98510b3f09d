import type { SignInNetwork } from '../../../model/social/networks'
import type { ReadCall } from '../../kernel/call'
import { facebook } from './facebook'
import { linkedIn } from './linkedin'
import type { AppKeys, NetworkService } from './network-service'
import { pinterest } from './pinterest'
import { x } from './x'

const NETWORKS = { linkedin: linkedIn, facebook, x, pinterest } satisfies Record<
  SignInNetwork,
  (site?: string, api?: string) => NetworkService
>
export const SIGN_IN_NETWORKS = Object.keys(NETWORKS) as SignInNetwork[]

/** As it is asked here: at its own addresses, or where the operator says. */
export function networkService({ office }: Pick<ReadCall, 'office'>, network: SignInNetwork) {
  const address = office.settings.outside(network)
  return NETWORKS[network](address, address)
}

/** Without an app of ours at the network, nobody can sign in there. */
export const appKeys = ({ office }: Pick<ReadCall, 'office'>, network: SignInNetwork): AppKeys | undefined =>
  office.settings.networkApps.get(network)
