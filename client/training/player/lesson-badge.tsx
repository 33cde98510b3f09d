/*
 * Draws a lesson's number as an SVG medal, gold with a toothed rim once it is earned and a dashed
 * ring before. The outline of the rim is worked out once as the module loads and shared by all
 * badges, while each badge makes its own gradient ids.
 */
import { useId } from 'react'
import { mergeClasses } from '../../ui/merge-classes'
import './rewards.css'

interface LessonBadgeProps {
  /** its place in the course, from 1 */
  number: number
  isEarned: boolean
  size?: number
  /** it was earned this moment */
  isNew?: boolean
}

/**
 * Counts the points of the rim, where tips and valleys take turns, so 64 make 32 teeth. It has to
 * stay even, or two tips would meet where the outline closes.
 */
const TEETH = 64

/** The medal of a finished lesson; a dashed ring until then. */
export function LessonBadge({ number, isEarned, size = 36, isNew = false }: LessonBadgeProps) {
  // Ids are looked up across the whole page, so with fixed ones several badges would point at the
  // same gradients.
  const gold = useId()
  return (
    <svg
      viewBox="0 0 100 100"
      width={size}
      height={size}
      role="img"
      aria-label={`Lesson ${number} badge, ${isEarned ? 'earned' : 'not earned yet'}`}
      className={mergeClasses(
        'shrink-0',
        isEarned && 'drop-shadow-[0_2px_3px_rgb(124_94_38/0.3)]',
        isNew && 'reward-pop',
      )}
    >
      {isEarned ? (
        <>
          <linearGradient id={`${gold}rim`} x2="1" y2="1">
            <stop stopColor="#F3DFA6" />
            <stop offset="0.5" stopColor="#C9A24E" />
            <stop offset="1" stopColor="#8A6A2F" />
          </linearGradient>
          <linearGradient id={`${gold}disc`} x1="1" y1="1" x2="0" y2="0">
            <stop stopColor="#F6E7BE" />
            <stop offset="1" stopColor="#D3AE5C" />
          </linearGradient>
          <polygon points={RIM} fill={`url(#${gold}rim)`} />
          <circle cx="50" cy="50" r="40" fill={`url(#${gold}disc)`} />
          <circle cx="50" cy="50" r="27" fill="#2A1458" stroke="#F6E7BE" strokeWidth="1.5" />
        </>
      ) : (
        <circle
          cx="50"
          cy="50"
          r="44"
          fill="none"
          stroke="currentColor"
          strokeOpacity="0.2"
          strokeWidth="3"
          strokeDasharray="6 6"
        />
      )}
      <text
        x="50"
        y={isEarned ? 61 : 62}
        textAnchor="middle"
        fontFamily="Instrument Serif, Georgia, serif"
        fontSize={isEarned ? 32 : 36}
        fill={isEarned ? '#F2D78F' : 'currentColor'}
        fillOpacity={isEarned ? 1 : 0.4}
      >
        {number}
      </text>
    </svg>
  )
}

const RIM = Array.from({ length: TEETH }, (_tooth, at) => {
  // Taking off a quarter turn puts the first point at the top: at 0 it comes out as 50.00,0.00.
  const angle = (at / TEETH) * 2 * Math.PI - Math.PI / 2
  // The valleys at 45 stay outside the disc, whose radius is 40, so the teeth remain visible.
  const reach = at % 2 ? 45 : 50
  return `${(50 + reach * Math.cos(angle)).toFixed(2)},${(50 + reach * Math.sin(angle)).toFixed(2)}`
}).join(' ')
