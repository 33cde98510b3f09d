/*
 * Draws the connectors' marks, each an SVG on a small square tile. ConnectorLogo looks an id up
 * twice: in MARKS for the drawing, and in SOFT for a tint that only some have. Marks with colours
 * of their own sit on the plain tile, while those drawn in currentColor take the text colour of
 * their tint. The ids allowed are derived from MARKS, so a new mark needs an entry there and, if
 * it has no colours, one in SOFT too.
 */
import type { ComponentProps, ReactNode } from 'react'
import { mergeClasses } from '../../ui/merge-classes'

/** A tool's mark, in its own colours where it has some. */
export const ConnectorLogo = ({ id, className }: { id: LogoId; className?: string }) => (
  <LogoTile className={mergeClasses(SOFT[id], className)}>
    <svg viewBox="0 0 24 24" className="size-5.5" aria-hidden="true">
      {MARKS[id]}
    </svg>
  </LogoTile>
)

/**
 * The tile without a mark, for other content of the same size. The caller's classes are passed
 * after the base ones, which is how a tint comes to replace the plain border and background.
 */
export const LogoTile = ({ className, children }: { className?: string; children: ReactNode }) => (
  <span
    className={mergeClasses(
      'grid size-10 shrink-0 place-items-center overflow-hidden rounded-md border border-line bg-card',
      className,
    )}
  >
    {children}
  </span>
)

/**
 * The violet tint shared by inbound, webhook and voice, whose marks bring no colours.
 */
const OWN = 'border-transparent bg-violet-soft text-violet-ink'
/**
 * Partial, as an id missing here is normal: the lookup gives undefined and the tile stays plain.
 */
const SOFT: Partial<Record<string, string>> = {
  ...{ inbound: OWN, webhook: OWN, voice: OWN },
  csv: 'border-transparent bg-good-soft text-good',
}

/**
 * A stroked path with shared defaults. The given props are spread last, so they win: meta sets
 * strokeWidth 2.4 in place of 1.8, while csv gives only its path and is drawn in currentColor, the
 * tint's green.
 */
const Line = (path: ComponentProps<'path'>) => (
  <path
    fill="none"
    stroke="currentColor"
    strokeWidth={1.8}
    strokeLinecap="round"
    strokeLinejoin="round"
    {...path}
  />
)

/**
 * Drawn for a 24 by 24 view box, without an svg of their own, as ConnectorLogo wraps them. The
 * elements are made once, as the module loads, so Line, a const, has to stand above. ThirtyOne may
 * stand below, being a hoisted function.
 */
const MARKS = {
  gmail: (
    <>
      <path fill="#4285f4" d="M2 19V8l4.5 3.4V20H3a1 1 0 0 1-1-1Z" />
      <path fill="#34a853" d="M22 19V8l-4.5 3.4V20H21a1 1 0 0 0 1-1Z" />
      <path fill="#ea4335" d="M6.5 11.4V5.9L12 10l5.5-4.1v5.5L12 15.5Z" />
      <path fill="#c5221f" d="M2 8V6.2C2 4.3 4.1 3.3 5.6 4.4l.9.7v6.3Z" />
      <path fill="#fbbc04" d="M22 8V6.2c0-1.9-2.1-2.9-3.6-1.8l-.9.7v6.3Z" />
    </>
  ),
  fbforms: (
    <>
      <rect width="24" height="24" rx="5" fill="#0866ff" />
      <Line stroke="#fff" d="M6.5 4.8h11v14.4h-11zM9.4 9h5.2M9.4 12h5.2M9.4 15h3" />
    </>
  ),
  meta: (
    <Line
      stroke="#0866ff"
      strokeWidth={2.4}
      d="M12 12C9.8 8.2 8.4 6.6 6.6 6.6c-2.3 0-3.9 3-3.9 6.2 0 2.7 1 4.6 2.9 4.6 2.1 0 3.6-2.4 6.4-5.4 2.2-3.8 3.6-5.4 5.4-5.4 2.3 0 3.9 3 3.9 6.2 0 2.7-1 4.6-2.9 4.6-2.1 0-3.6-2.4-6.4-5.4Z"
    />
  ),
  inbound: <Line d="M12 3.5v10M8 9.8l4 4 4-4M3.8 14.5v4a2 2 0 0 0 2 2h12.4a2 2 0 0 0 2-2v-4" />,
  webhook: (
    <>
      <Line d="M10.6 8.8 7 15.2M13.4 8.6 17 15M9.6 17h5" />
      <Line d="M12 9.2a3 3 0 1 0 0-6 3 3 0 0 0 0 6ZM6 20a3 3 0 1 0 0-6 3 3 0 0 0 0 6ZM18 20a3 3 0 1 0 0-6 3 3 0 0 0 0 6Z" />
    </>
  ),
  zapier: (
    <>
      <Line stroke="#ff4f00" strokeWidth={3.4} d="M12 3v18M3 12h18M5.6 5.6l12.8 12.8M18.4 5.6 5.6 18.4" />
      <circle cx="12" cy="12" r="2.9" fill="#fff" />
    </>
  ),
  make: (
    <>
      <rect width="24" height="24" rx="5" fill="#6d00cc" />
      <Line stroke="#fff" strokeWidth={2.6} d="m7.6 7-2.2 10M12.4 7l-2.2 10M17.6 7v10" />
    </>
  ),
  n8n: (
    <>
      <Line stroke="#ea4b71" d="M6.2 12h3.2M12.6 11l3.2-3.4M12.6 13l3.2 3.4" />
      <g fill="#ea4b71">
        <circle cx="4.3" cy="12" r="2.5" />
        <circle cx="11.3" cy="12" r="2.5" />
        <circle cx="18.2" cy="6.4" r="2.5" />
        <circle cx="18.2" cy="17.6" r="2.5" />
      </g>
    </>
  ),
  calendar: (
    <>
      <Line stroke="#1a73e8" d="M4 5.5h16v15H4zM4 9.5h16M8 3.5v3.4M16 3.5v3.4" />
      <ThirtyOne y={18.4} size={7.4} />
    </>
  ),
  gcal: (
    <>
      <path fill="#fff" d="M5 5h14v14H5z" />
      <path fill="#4285f4" d="M3 5a2 2 0 0 1 2-2h14v4H7v12H3Z" />
      <path fill="#fbbc04" d="M17 7h4v10h-4z" />
      <path fill="#34a853" d="M7 17h10v4H5a2 2 0 0 1-2-2h4Z" />
      <path fill="#ea4335" d="M17 17h4l-4 4Z" />
      <path fill="#1967d2" d="M17 3h2a2 2 0 0 1 2 2v2h-4Z" />
      <ThirtyOne y={14.6} size={7.4} />
    </>
  ),
  slack: (
    <g fill="none" strokeWidth="3.6" strokeLinecap="round">
      <path stroke="#36c5f0" d="M9.4 4v6.2" />
      <path stroke="#2eb67d" d="M13.8 9.4H20" />
      <path stroke="#ecb22e" d="M14.6 13.8V20" />
      <path stroke="#e01e5a" d="M4 14.6h6.2" />
    </g>
  ),
  gchat: (
    <>
      <path
        fill="#00ac47"
        d="M4.5 3.5h15a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H11l-4.6 4v-4H4.5a2 2 0 0 1-2-2v-10a2 2 0 0 1 2-2Z"
      />
      <Line stroke="#fff" d="M7.2 8.7h9.6M7.2 12.3h6.2" />
    </>
  ),
  voice: (
    <Line d="M8.2 4H5.4A1.9 1.9 0 0 0 3.5 6c.5 8 6.5 14 14.5 14.5a1.9 1.9 0 0 0 2-1.9v-2.8l-4.2-1.6-1.9 2.1a13 13 0 0 1-6.2-6.2l2.1-1.9Z" />
  ),
  whatsapp: (
    <>
      <rect width="24" height="24" rx="5" fill="#1fa855" />
      <Line stroke="#fff" strokeWidth={1.6} d="m5 19 1-3.5a7 7 0 1 1 2.6 2.5Z" />
      <path
        fill="#fff"
        d="M9.7 8.5c.4-.4.8-.3 1 .1l.6 1.3-.7 1c.5 1 1.3 1.8 2.3 2.3l1-.7 1.3.6c.4.2.5.6.1 1-.7.8-1.7 1-2.8.5a7.5 7.5 0 0 1-3.3-3.3c-.5-1.1-.3-2.1.5-2.8Z"
      />
    </>
  ),
  csv: <Line d="M4 4.5h16v15H4zM4 9.5h16M4 14.5h16M10 4.5v15" />,
}
/**
 * Taken from the keys of MARKS, which is why that object has no wider type: annotated as a Record
 * of strings, it would let any id through.
 */
export type LogoId = keyof typeof MARKS

/**
 * The date on both calendar marks, centred across the 24-wide box at x 12. y is the text's
 * baseline, not its top: 18.4 sets it low in calendar, 14.6 near the middle in gcal.
 */
function ThirtyOne({ y, size }: { y: number; size: number }) {
  return (
    <text x="12" y={y} textAnchor="middle" fontSize={size} fontWeight="700" fill="#1a73e8">
      31
    </text>
  )
}
