/*
 * Works out, from plain numbers and without touching the page, where a tour's card goes and which
 * part of the page stays lit. The anchor is first padded into a hole. A narrow window then puts
 * the card at its top or bottom and trims the hole; a wider one tries the four sides of the hole
 * and keeps it whole. The arrow is derived afterwards from that result, so it needs no word on
 * which side was taken.
 */
import { clamp } from '../../../model/numbers'
import {
  TOUR_GAP as GAP,
  TOUR_MARGIN as MARGIN,
  overlapArea,
  TOUR_HOLE_PAD as PAD,
  type Rectangle,
} from './tour-anchors'

const PHONE = 640
const PHONE_OFFSET = 16
const CLEARANCE = 8
const LEAST_HOLE = 12
const ARROW_INSET = 22
/**
 * Lets card and hole overlap by this much and still count as side by side.
 */
const TOLERANCE = 2

interface Size {
  width: number
  height: number
}

export interface Placed {
  /**
   * Missing when there is no anchor or when the card leaves too little of it free; then there is
   * no arrow either.
   */
  card: Rectangle
  hole?: Rectangle
}

/** Where the card goes beside what it explains, and what stays lit. */
export function placeTourCard(anchor: Rectangle | undefined, card: Size, view: Size): Placed {
  if (!anchor) {
    const left = (view.width - card.width) / 2
    return { card: { ...card, left, top: Math.max(MARGIN, (view.height - card.height) / 2) } }
  }
  const hole = {
    left: anchor.left - PAD,
    top: anchor.top - PAD,
    width: anchor.width + 2 * PAD,
    height: anchor.height + 2 * PAD,
  }
  return view.width < PHONE ? placeOnPhone(hole, card, view) : { card: placeBeside(hole, card, view), hole }
}

/**
 * Takes just the height of the card, as its width is that of the window less the margins. The
 * height must have been measured at that width.
 */
function placeOnPhone(hole: Rectangle, { height }: Size, view: Size): Placed {
  const bottom = hole.top + hole.height
  // The card goes where there is more room, and below when both are equal.
  const above = hole.top > view.height - bottom
  const top = above ? PHONE_OFFSET : view.height - height - PHONE_OFFSET
  const card = { left: MARGIN, top, width: view.width - 2 * MARGIN, height }
  const [from, to] = above
    ? [Math.max(hole.top, top + height + CLEARANCE), bottom]
    : [hole.top, Math.min(bottom, top - CLEARANCE)]
  // A strip of 12 or less isn't lit at all. This also catches a hole wholly under the card, where
  // the height would be negative.
  return { card, hole: to - from > LEAST_HOLE ? { ...hole, top: from, height: to - from } : undefined }
}

function placeBeside(hole: Rectangle, card: Size, view: Size): Rectangle {
  // a window that is too small for the card shows its beginning
  const right = Math.max(MARGIN, view.width - card.width - MARGIN)
  const bottom = Math.max(MARGIN, view.height - card.height - MARGIN)
  // Lines the card up with the start of the hole, but within the margins: a hole at -6 gives 12.
  const held = { left: clamp(hole.left, MARGIN, right), top: clamp(hole.top, MARGIN, bottom) }
  // In order of preference: right, left, below, above. The first that fits wins, even if a later
  // one has more room.
  const places = [
    { left: hole.left + hole.width + GAP, top: held.top },
    { left: hole.left - GAP - card.width, top: held.top },
    { left: held.left, top: hole.top + hole.height + GAP },
    { left: held.left, top: hole.top - GAP - card.height },
  ].map(place => ({ ...place, ...card }))
  const fits = ({ left, top }: Rectangle) => left >= MARGIN && left <= right && top >= MARGIN && top <= bottom
  const fitting = places.find(fits)
  if (fitting) return fitting

  // With no side free, the card must cover something. The four corners compete with the four sides
  // pushed back into the window.
  const corners = [MARGIN, bottom].flatMap(top => [MARGIN, right].map(left => ({ left, top, ...card })))
  const inside = places.map(place => ({
    ...place,
    left: clamp(place.left, MARGIN, right),
    top: clamp(place.top, MARGIN, bottom),
  }))
  // On a tie the earlier one stays, so the sides go before the corners.
  return [...inside, ...corners].reduce((best, place) =>
    overlapArea(place, hole) < overlapArea(best, hole) ? place : best,
  )
}

/** The side of the card that faces what is lit, and where on it the arrow sits. */
export function tourArrow({ card, hole }: Placed) {
  if (!hole) return undefined
  // Measured from the card's own edge and kept off its rounded ends: on a height of 220 it stays
  // between 22 and 198, even if the hole's centre lies beyond.
  const on = (length: number, centre: number) => clamp(centre, ARROW_INSET, length - ARROW_INSET)
  const down = on(card.height, hole.top + hole.height / 2 - card.top)
  const across = on(card.width, hole.left + hole.width / 2 - card.left)
  // Beside comes before above and below, so a card that stands diagonally to the hole gets its
  // arrow on the left or right.
  if (card.left >= hole.left + hole.width - TOLERANCE) return { side: 'left', at: down } as const
  if (card.left + card.width <= hole.left + TOLERANCE) return { side: 'right', at: down } as const
  if (card.top >= hole.top + hole.height - TOLERANCE) return { side: 'top', at: across } as const
  if (card.top + card.height <= hole.top + TOLERANCE) return { side: 'bottom', at: across } as const
  return undefined
}
