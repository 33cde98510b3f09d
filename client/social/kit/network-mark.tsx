/*
 * Draws a network's mark as a coloured square with its letters, alone or in a row. Colours are
 * kept here, while label and letters come from `SOCIAL_NETWORKS`.
 */
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import { mergeClasses } from '../../ui/merge-classes'

/** By which people know them; the letters on them are white. */
const COLORS: Record<SocialNetwork, string> = {
  ...{ linkedin: '#0a66c2', facebook: '#0f66d0', instagram: '#b32d7a', x: '#1f1f23' },
  ...{ pinterest: '#bd081c', reddit: '#c23a06' },
}

/** A network's sign. */
export function NetworkMark({ network, size = 20 }: { network: SocialNetwork; size?: number }) {
  // More than one letter gets a smaller type so that it fits: at size 20, one letter is 10 pixels
  // high and two are 8.
  const { label, mark } = SOCIAL_NETWORKS[network]
  return (
    <span
      role="img"
      aria-label={label}
      title={label}
      className="grid shrink-0 select-none place-items-center rounded-[28%] font-bold text-white leading-none ring-1 ring-white/15 ring-inset"
      style={{
        ...{ width: size, height: size, background: COLORS[network] },
        fontSize: Math.round(size * (mark.length > 1 ? 0.42 : 0.52)),
      }}
    >
      {mark}
    </span>
  )
}

interface NetworkMarksProps {
  /**
   * Each may occur only once, since the network is the key of its mark.
   */
  networks: readonly SocialNetwork[]
  /**
   * Left out, it reaches `NetworkMark` as undefined, and the default of 20 there applies.
   */
  size?: number
  className?: string
}

export const NetworkMarks = ({ networks, size, className }: NetworkMarksProps) => (
  <span className={mergeClasses('inline-flex items-center gap-1', className)}>
    {networks.map(network => (
      <NetworkMark key={network} network={network} size={size} />
    ))}
  </span>
)
