/*
 * Draws a laid-out page as SVG, one element for each mark, in the units of the page's own viewBox.
 * PaperPage goes through the marks in order, so later ones lie over earlier ones, and PaperMark
 * picks the element by the mark's kind. Shapes take a further step, as their ink may be a gradient
 * that has to be defined beside the path that uses it.
 */
import { memo, useId } from 'react'
import type { Mark, Page, ShapeMark } from '../../../model/papers/page'
import type { Gradient } from '../../../model/papers/paper'

/** A page as it is printed, in the width that there is; its text can be selected. */
export const PaperPage = memo(function PaperPage({ page, label }: { page: Page; label: string }) {
  // The memo holds only while `page` is the same object and `label` the same text; a new layout
  // draws the page again.
  return (
    <svg
      viewBox={`0 0 ${page.width} ${page.height}`}
      role="document"
      aria-label={label}
      data-paper={page.width > page.height ? 'wide' : 'tall'}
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

/**
 * Marks come with their positions worked out, so nothing is measured or wrapped here. Text is
 * placed by its baseline, as SVG does it, and `pre` keeps runs of spaces that would otherwise
 * collapse.
 */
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
    // Without `fill` a box is hollow, where SVG would paint it black by default.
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
    case 'shape':
      return <PaperShape {...mark} />
    case 'picture': {
      const { x, y, width, height, source, opacity } = mark
      return <image {...{ x, y, width, height, opacity }} href={source} />
    }
  }
}

/** Only boxes, as those of a code, are sharpest without soft edges. */
const IS_SLANTED = /[^\dMhvz\s.-]/

function PaperShape({ x, y, scale, outline, ink, thickness }: ShapeMark) {
  // Gradients are found by id in the whole document, so two shapes with the same id would share
  // the first one's colours.
  const id = useId()
  const paint = typeof ink === 'string' ? ink : `url(#${id})`
  // With a thickness the outline is drawn as a line, else it is filled. `M0 0h7v7z` has only
  // straight, upright commands and gets crisp edges; the `L` in `M0 0L5 5` keeps the soft ones.
  const look = thickness
    ? { fill: 'none', stroke: paint, strokeWidth: thickness, strokeLinecap: 'round' as const }
    : { fill: paint, ...(!IS_SLANTED.test(outline) && { shapeRendering: 'crispEdges' }) }
  return (
    <>
      {typeof ink !== 'string' && <Colours id={id} {...ink} />}
      <path d={outline} transform={`translate(${x} ${y}) scale(${scale})`} strokeLinejoin="round" {...look} />
    </>
  )
}

function Colours({ id, from, to, isRound, stops }: Gradient & { id: string }) {
  const shared = {
    ...{ id, gradientUnits: 'userSpaceOnUse' },
    children: stops.map(([offset, ink, opacity]) => (
      <stop key={offset} offset={offset} stopColor={ink} stopOpacity={opacity} />
    )),
  }
  // A round gradient starts at `from` and reaches as far as `to`: from 0,0 to 3,4 the radius is 5.
  const [x1, y1, x2, y2] = [...from, ...to]
  return isRound ? (
    <radialGradient {...shared} cx={x1} cy={y1} r={Math.hypot(x2 - x1, y2 - y1)} />
  ) : (
    <linearGradient {...shared} {...{ x1, y1, x2, y2 }} />
  )
}
