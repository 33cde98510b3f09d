interface LessonBadgeProps {
  /** its place in the course, from 1 */
  number: number
  isEarned: boolean
  size?: number
}

const TEETH = 64

/** The medal of a finished lesson; a dashed ring until then. */
export const LessonBadge = ({ number, isEarned, size = 36 }: LessonBadgeProps) => (
  <svg
    viewBox="0 0 100 100"
    width={size}
    height={size}
    role="img"
    aria-label={`Lesson ${number} badge, ${isEarned ? 'earned' : 'not earned yet'}`}
    className="shrink-0"
  >
    {isEarned ? (
      <>
        <polygon points={RIM} fill="#C9A24E" />
        <circle cx="50" cy="50" r="40" fill="#E9CE8A" />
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

const RIM = Array.from({ length: TEETH }, (_tooth, at) => {
  const angle = (at / TEETH) * 2 * Math.PI - Math.PI / 2
  const reach = at % 2 ? 45 : 50
  return `${(50 + reach * Math.cos(angle)).toFixed(2)},${(50 + reach * Math.sin(angle)).toFixed(2)}`
}).join(' ')
