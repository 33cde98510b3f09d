import type { DecisionItem } from '../book'
import type { ItemContext } from '../decision'
import type { PaperContext } from '../event-paper'
import { escapePaper } from '../paper-text'
import { clock12, numberInWords, onOneLine, ordinal, paperDate, weekdayName } from '../phrases'

type Named = Pick<PaperContext, 'kind' | 'no'>

/** "5th meeting of the Board of Directors" */
export function meetingName({ kind, no }: Named) {
  if (kind === 'circular') return `Resolution by Circulation No. ${no}`
  return `${ordinal(no)} ${MEETINGS[kind]}`
}

const MEETINGS = {
  board: 'meeting of the Board of Directors',
  agm: 'Annual General Meeting',
  egm: 'Extraordinary General Meeting',
}

/** "Thursday, 5 March 2026 at 11:00 AM" */
export const meetingDateLine = ({ date, m }: Pick<PaperContext, 'date' | 'm'>) =>
  `${weekdayName(date)}, ${paperDate(date)}${m.time ? ` at ${clock12(m.time)}` : ''}`

/** Some or all of it by video conference. */
export const isVideoMeeting = ({ m }: Pick<PaperContext, 'm'>) => m.mode === 'hybrid' || m.mode === 'virtual'

/** "at House 7, Gulshan, and by video conference (https://…)"; paper text */
export function heldAt({ C, m }: Pick<PaperContext, 'C' | 'm'>, strong = (text: string) => text) {
  const place = escapePaper(onOneLine(m.venue || C.s.venue || C.co.address)) || 'the registered office'
  const video = `by video conference${m.link ? ` (${escapePaper(m.link)})` : ''}`
  if (m.mode === 'virtual') return strong(video)
  return `at ${strong(m.mode === 'hybrid' ? `${place}, and ${video}` : place)}`
}

/** "nil", "two", "13" */
export const countWord = (count: number) =>
  count === 0 ? 'nil' : count <= 12 ? numberInWords(count).toLowerCase() : String(count)

/** The centred title of a paper. */
export const paperHead = (title: string) => `:: **${title.toUpperCase()}**`

/** What every paper knows of its item's place: the one who decided, when, and what came before it. */
export const itemContext = (
  {
    kind,
    no,
    date,
    certs,
    items,
  }: Pick<PaperContext, 'kind' | 'no' | 'date' | 'certs'> & { items: DecisionItem[] },
  index: number,
): ItemContext => ({
  kind,
  no,
  date,
  certs: certs.filter(({ item }) => item === index),
  before: items.slice(0, index),
})
