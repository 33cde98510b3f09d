import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import { NetworkMark } from '../kit/network-mark'

/** Its mark beside its name, which says it to those who don't see either. */
export const NetworkName = ({ network, size = 20 }: { network: SocialNetwork; size?: number }) => (
  <span className="inline-flex items-center gap-2 font-medium text-compact">
    <span aria-hidden="true">
      <NetworkMark network={network} size={size} />
    </span>
    {SOCIAL_NETWORKS[network].label}
  </span>
)
