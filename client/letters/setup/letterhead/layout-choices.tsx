/*
 * Shows the header and footer designs as cards with small drawings, which work as a radio group.
 * `HeaderLayouts` and `FooterLayouts` supply a label and a list to `LayoutChoiceCards`, which
 * reports a pick through `onChange` and draws the border from the `value` that comes back. The
 * drawings are built once, from rectangles on a canvas of 96 by 52.
 */
import { type KeyboardEvent, type ReactNode, useRef } from 'react'
import type { LetterheadDesign } from '../../../../model/letters/letterhead'
import { mergeClasses } from '../../../ui/merge-classes'
import { placeAfter } from '../../../ui/place-after'

interface LayoutChoicesProps<Value extends string> {
  label?: string
  value: Value
  onChange(value: Value): void
}

/**
 * `props` is spread last, so a label from the caller replaces the one given here.
 */
export const HeaderLayouts = (props: LayoutChoicesProps<LetterheadDesign['layout']>) => (
  <LayoutChoiceCards label="Header design" choices={HEADERS} {...props} />
)

export const FooterLayouts = (props: LayoutChoicesProps<LetterheadDesign['footer']>) => (
  <LayoutChoiceCards label="Footer design" choices={FOOTERS} {...props} />
)

interface LayoutChoiceCardsProps<Value extends string> extends LayoutChoicesProps<Value> {
  choices: { value: Value; name: string; drawing: ReactNode }[]
}

/** One of three, each as a small drawing of the page. */
function LayoutChoiceCards<Value extends string>({
  label,
  choices,
  value,
  onChange,
}: LayoutChoiceCardsProps<Value>) {
  const cards = useRef<HTMLDivElement>(null)
  // Moves focus and choice together, as radio buttons do. The chosen card alone has `tabIndex` 0,
  // so Tab enters the group there and the keys do the rest.
  const move = (event: KeyboardEvent, from: number) => {
    const to = placeAfter(event.key, from, choices.length)
    const next = choices[to]
    // A key that leads to no card is left to the browser, so Tab and Enter keep their usual
    // effect.
    if (!next) return
    event.preventDefault()
    // `to` counts buttons in the order of `choices`; another button inside the group would shift
    // the count.
    cards.current?.querySelectorAll('button')[to]?.focus()
    onChange(next.value)
  }
  return (
    <div ref={cards} role="radiogroup" aria-label={label} className="grid grid-cols-3 gap-2">
      {choices.map((choice, at) => (
        <button
          key={choice.value}
          type="button"
          role="radio"
          aria-checked={choice.value === value}
          tabIndex={choice.value === value ? 0 : -1}
          onClick={() => onChange(choice.value)}
          onKeyDown={event => move(event, at)}
          className={mergeClasses(
            'no-hit overflow-hidden rounded-md border border-line-strong text-compact transition-colors hover:bg-hover',
            choice.value === value && 'border-violet ring-1 ring-violet',
          )}
        >
          <svg viewBox="0 0 96 52" aria-hidden="true" className="block w-full bg-white">
            {choice.drawing}
          </svg>
          <span className="block border-line border-t py-1.5">{choice.name}</span>
        </button>
      ))}
    </div>
  )
}

const BRAND = '#190046'
const GREY = '#c9c6d1'
const PALE = '#e8e6ee'

/**
 * Corners are rounded by 1 at most, and by half the height on thin bars: 2.5 high gives 1, 0.7
 * high gives 0.35.
 */
const bar = (x: number, y: number, width: number, height = 2.5, fill = GREY) => (
  <rect
    key={`${x},${y}`}
    x={x}
    y={y}
    width={width}
    height={height}
    rx={Math.min(1, height / 2)}
    fill={fill}
  />
)
/**
 * Two lines of body text, 6 apart: `bodyLines(35)` draws at 35 and 41, below a header, and
 * `bodyLines(8)` at 8 and 14, above a footer.
 */
const bodyLines = (y: number) => [bar(10, y, 76, 2.5, PALE), bar(10, y + 6, 60, 2.5, PALE)]

/**
 * Later bars are painted over earlier ones, so the tint of the band has to come first.
 */
const HEADERS: LayoutChoiceCardsProps<LetterheadDesign['layout']>['choices'] = [
  {
    value: 'classic',
    name: 'Classic',
    drawing: [bar(10, 9, 20, 9, BRAND), bar(62, 8, 24), bar(62, 13, 24), bar(62, 18, 16), ...bodyLines(35)],
  },
  {
    value: 'centered',
    name: 'Centred',
    drawing: [bar(39, 7, 18, 7, BRAND), bar(30, 17, 36), bar(42, 23, 12, 1, BRAND), ...bodyLines(35)],
  },
  {
    value: 'banner',
    name: 'Band',
    drawing: [
      bar(0, 0, 96, 25, '#efedf2'),
      bar(0, 0, 96, 2.5, BRAND),
      bar(10, 9, 20, 9, BRAND),
      bar(62, 10, 24),
      bar(62, 15, 18),
      ...bodyLines(35),
    ],
  },
]

/**
 * The colour bar ends flush with the page: it starts at 48 and is 4 high, which makes 52.
 */
const FOOTERS: LayoutChoiceCardsProps<LetterheadDesign['footer']>['choices'] = [
  {
    value: 'bar',
    name: 'Colour bar',
    drawing: [
      ...bodyLines(8),
      bar(10, 31, 76, 0.7),
      bar(10, 36, 18, 5, BRAND),
      bar(50, 37, 36),
      bar(0, 48, 96, 4, BRAND),
    ],
  },
  {
    value: 'line',
    name: 'Fine line',
    drawing: [...bodyLines(8), bar(10, 31, 76, 1, BRAND), bar(26, 37, 44), bar(34, 42, 28)],
  },
  {
    value: 'plain',
    name: 'Plain',
    drawing: [...bodyLines(8), bar(26, 37, 44), bar(34, 42, 28)],
  },
]
