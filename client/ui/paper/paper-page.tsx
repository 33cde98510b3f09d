import { memo } from 'react'
import type { Mark, Page } from '../../../model/papers/page'

/** A page as it is printed, in the width that there is; its text can be selected. */
export const PaperPage = memo(function PaperPage({ page, label }: { page: Page; label: string }) {
  return (
    <svg
      viewBox={`0 0 ${page.width} ${page.height}`}
      role="document"
      aria-label={label}
      className="block w-full select-text rounded-sm bg-white shadow-raised"
      style={{ fontVariantLigatures: 'none', textRendering: 'geometricPrecision' }}
    >
      {page.marks.map((mark, index) =>
        mark.part ? (
          <g key={index} className={mark.part}>
            <PaperMark mark={mark} />
          </g>
        ) : (
          <PaperMark key={index} mark={mark} />
        ),
      )}
    </svg>
  )
})

function PaperMark({ mark }: { mark: Mark }) {
  switch (mark.kind) {
    case 'text':
      return (
        <text
          x={mark.x}
          y={mark.y}
          fill={mark.ink}
          transform={mark.turned && `rotate(${mark.turned.by} ${mark.turned.x} ${mark.turned.y})`}
          style={{
            fontFamily: `"${mark.face}"`,
            fontSize: mark.size,
            fontWeight: 400,
            letterSpacing: mark.spread ?? 0,
            wordSpacing: mark.stretch ?? 0,
            fontVariantNumeric: mark.hasEvenFigures ? 'tabular-nums' : undefined,
            whiteSpace: 'pre',
          }}
        >
          {mark.text}
        </text>
      )
    case 'box': {
      const { x, y, width, height, fill = 'none', line, radius } = mark
      return (
        <rect
          {...{ x, y, width, height, fill }}
          rx={radius}
          stroke={line?.ink}
          strokeWidth={line?.thickness}
        />
      )
    }
    case 'shape': {
      const { x, y, scale, outline, ink, thickness } = mark
      const look = thickness
        ? { fill: 'none', stroke: ink, strokeWidth: thickness, strokeLinecap: 'round' as const }
        : { fill: ink, shapeRendering: 'crispEdges' }
      return (
        <path
          d={outline}
          transform={`translate(${x} ${y}) scale(${scale})`}
          strokeLinejoin="round"
          {...look}
        />
      )
    }
    case 'picture': {
      const { x, y, width, height, source, opacity } = mark
      return <image {...{ x, y, width, height, opacity }} href={source} />
    }
  }
}
