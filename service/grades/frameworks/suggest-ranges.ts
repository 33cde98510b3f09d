/*
 * Proposes a min, mid and max for the levels of one track. A level with paid people takes the
 * median of their pay as its mid. Failing that, the lowest and highest levels can take theirs from
 * the given ends, and gaps between known levels are filled in a straight line. Bands are laid
 * around the mids last, so rounding never feeds into another level.
 */
import { todayBd } from '../../../model/dates'
import type { RangeSuggestion } from '../../../model/grades/migration'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { refuseUnseen } from '../../kernel/refusal'
import { gradesNow } from '../history/entries'
import { paidOn } from '../history/paid-on'
import { Frameworks } from './frameworks'

interface Ends {
  entry?: number | null | undefined
  top?: number | null | undefined
}

interface Known {
  mid: number
  people: number
}

/** Bands for one track, from what its people earn or from its two ends. What neither of them tells stays open. */
export function suggestRanges(
  call: ReadCall,
  id: string,
  trackKey: string,
  { entry, top }: Ends = {},
): RangeSuggestion {
  const { data, levelIds } = call.records(Frameworks).need(id)
  const { levels } = data.tracks.find(({ key }) => key === trackKey) ?? refuseUnseen()
  const paid = paidOn(call)
  const today = todayBd(call.now)
  const grades = [...gradesNow(call)]
  const known = levels.map((level, place): Known | undefined => {
    // Pay is read in the basis of the level itself; whoever has no such amount adds nothing, not a
    // zero.
    const amounts = grades.flatMap(([person, grade]) =>
      grade.level === levelIds[level.code] ? (paid(person, today).pay?.[level.pay.basis] ?? []) : [],
    )
    if (amounts.length) return { mid: median(amounts), people: amounts.length }
    const spread = spreadAt(place, levels.length)
    // Turns a band's end into its mid. With three levels, an entry of 20,000 at spread 0.4 gives
    // 24,000, and a top of 68,000 at spread 0.7 gives 54,000.
    if (entry && place === 0) return { mid: entry * (1 + spread / 2), people: 0 }
    if (top && place === levels.length - 1) return { mid: (top / (1 + spread)) * (1 + spread / 2), people: 0 }
    return undefined
  })
  const suggestions = levels.flatMap(({ code }, place) => {
    // Between 24,000 and 54,000 the middle level gets 39,000, and at spread 0.55 a band from
    // 30,600 to 47,400.
    const mid = known[place]?.mid ?? between(known, place)
    if (!mid) return []
    const spread = spreadAt(place, levels.length)
    const min = mid / (1 + spread / 2)
    const from = known[place]?.people ? ('salaries' as const) : ('spaced' as const)
    return { code, min: toHundreds(min), mid: toHundreds(mid), max: toHundreds(min * (1 + spread)), from }
  })
  return {
    basedOn: sumOf(known, found => found?.people ?? 0),
    suggestions,
    empty: suggestions.length ? '' : emptySentence(levels.length),
  }
}

const emptySentence = (levels: number) =>
  levels
    ? 'Nobody on this track has pay on record. Type what its lowest level starts at and its highest one ends at.'
    : 'This track has no levels yet.'

/** A band is wider the higher it stands: people stay longer there. */
const spreadAt = (place: number, levels: number) => 0.4 + (levels > 1 ? (0.3 * place) / (levels - 1) : 0)

/** Evenly spaced from the level below to the one above of which something is known. */
function between(known: (Known | undefined)[], place: number) {
  // With nothing known on one side the index is -1, the mid is undefined and the level is left
  // out.
  const below = known.findLastIndex((found, index) => index < place && found)
  const above = known.findIndex((found, index) => index > place && found)
  const [low, high] = [known[below]?.mid, known[above]?.mid]
  return low && high ? low + ((high - low) * (place - below)) / (above - below) : undefined
}

function median(amounts: number[]) {
  // Both picks meet on the middle amount of an odd count; of four, they are the second and third.
  const sorted = amounts.toSorted((one, other) => one - other)
  const half = sorted.length / 2
  return ((sorted[Math.ceil(half) - 1] ?? 0) + (sorted[Math.floor(half)] ?? 0)) / 2
}

const toHundreds = (amount: number) => Math.round(amount / 100) * 100
