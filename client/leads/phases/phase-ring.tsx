/*
 * Draws a small ring that fills like a clock face the further a phase lies along the journey. The
 * phase's place in the list picks one of three drawings: a dashed ring when it isn't found, a
 * filled disc with a tick when it is last, and otherwise a ring with a wedge inside.
 */
import { statusColor } from '../../ui/charts/colors'
import type { LeadJourney } from '../words/lead-journey'
import { phaseColor } from './phase-colors'

interface PhaseRingProps {
  journey: LeadJourney
  phase: string
  size?: number
}

/** How far along a phase is: it fills up to a tick at the customer, and is dashed for what is closed. */
export function PhaseRing({ journey, phase, size = 14 }: PhaseRingProps) {
  const { phases } = journey.shape
  const place = phases.findIndex(({ id }) => id === phase)
  const middle = size / 2
  // Drawn 1.25 in from the edge, so that the outer half of the 1.5 wide stroke isn't clipped.
  const ring = { cx: middle, cy: middle, r: middle - 1.25, fill: 'none', strokeWidth: 1.5 }
  const color = phaseColor(journey, phase)
  const isLast = place === phases.length - 1
  return (
    <svg width={size} height={size} aria-hidden="true" className="shrink-0">
      {place < 0 && <circle {...ring} stroke={statusColor('neutral')} strokeDasharray="2 2" />}
      {place >= 0 && isLast && (
        <>
          <circle cx={middle} cy={middle} r={middle} fill={color} />
          <path
            d={`M${0.3 * size} ${0.52 * size}L${0.44 * size} ${0.66 * size}L${0.71 * size} ${0.37 * size}`}
            fill="none"
            stroke="white"
            strokeWidth={1.6}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        </>
      )}
      {place >= 0 && !isLast && (
        <>
          <circle {...ring} stroke={color} />
          <path d={wedge(middle, ring.r - 2, (place + 1) / phases.length)} fill={color} />
        </>
      )}
    </svg>
  )
}

/** From the top, clockwise. */
function wedge(middle: number, radius: number, share: number) {
  const angle = 2 * Math.PI * share
  const end = [middle + radius * Math.sin(angle), middle - radius * Math.cos(angle)]
  // An arc past a half turn needs the large-arc flag: the third of four phases has a share of 0.75
  // and gets 1, the second has 0.5 and gets 0. A full turn would end where it starts and draw no
  // arc, so the last phase isn't sent here.
  return `M${middle} ${middle}V${middle - radius}A${radius} ${radius} 0 ${Number(share > 0.5)} 1 ${end.join(' ')}Z`
}
