/*
 * Encodes a text with a module that is imported on demand, then draws the result as one SVG path,
 * with the three finder corners apart from it as rounded squares. The white box has its full size
 * before the modules are there, so nothing around it shifts.
 */
import { useLoaded } from '../core/use-loaded'

/** Units around the code, so that cameras find its edge. */
const QUIET = 2
/**
 * Modules along one side of a finder corner.
 */
const FINDER = 7

/** A picture that phones read a text or a link from; dark on white in every theme, as cameras want it. */
export function QrCode({ text, size = 104 }: { text: string; size?: number }) {
  const { data: modules } = useLoaded(async () => (await import('./encode-qr')).encodeQr(text), [text], {
    live: false,
  })
  return (
    <span
      role="img"
      aria-label={`QR code for ${text}`}
      className="block shrink-0 rounded-md bg-white text-[#140F24]"
      style={{ width: size, height: size }}
    >
      {modules && (
        <svg viewBox={`0 0 ${modules.length + 2 * QUIET} ${modules.length + 2 * QUIET}`} aria-hidden="true">
          <path d={modulesPath(modules)} fill="currentColor" shapeRendering="crispEdges" />
          {finderCorners(modules.length).map(([x, y]) => (
            <g key={`${x} ${y}`} transform={`translate(${x + QUIET} ${y + QUIET})`}>
              <rect x={0.5} y={0.5} width={6} height={6} rx={1.8} fill="none" stroke="currentColor" />
              <rect x={2} y={2} width={3} height={3} rx={0.9} fill="currentColor" />
            </g>
          ))}
        </svg>
      )}
    </span>
  )
}

/**
 * Top left, top right and bottom left, in modules without the margin: at a size of 29, the second
 * starts at column 22.
 */
const finderCorners = (size: number): [x: number, y: number][] => [
  [0, 0],
  [size - FINDER, 0],
  [0, size - FINDER],
]

/**
 * Each dark module becomes a square of one unit, such as `M10 2h1v1h-1z` for column 8 of row 0.
 * Finder modules are left out, or their sharp corners would show behind the rounded ones.
 */
function modulesPath(rows: boolean[][]) {
  const corners = finderCorners(rows.length)
  const isFinder = (column: number, row: number) =>
    corners.some(([x, y]) => column >= x && column < x + FINDER && row >= y && row < y + FINDER)
  return rows
    .flatMap((modules, row) =>
      modules.map((isDark, column) =>
        isDark && !isFinder(column, row) ? `M${column + QUIET} ${row + QUIET}h1v1h-1z` : '',
      ),
    )
    .join('')
}
