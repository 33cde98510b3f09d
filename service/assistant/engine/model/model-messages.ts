import { recordOnPage } from '../../../../model/assistant/record-on-page'
import type { Said, Use } from '../engine'
import type { ModelMessage } from './model-stream'

/** A conversation as models read it: what they use is followed by what came of it, all at once. */
export function messagesFor(all: Said[]): ModelMessage[] {
  const said = recentOf(all)
  const last = said.findLastIndex(({ who }) => who === 'person')
  let open: Use[] = []
  return said.flatMap((one, place): ModelMessage[] => {
    if (one.who === 'skill') {
      // such as after a card, to which they said yes later
      return open.some(({ id }) => id === one.use)
        ? []
        : [{ role: 'user', content: `This came of it meanwhile:\n${data('result', one.text)}` }]
    }
    open = []
    if (one.who === 'person') return [{ role: 'user', content: wordsOf(one, place === last) }]
    const { text, uses = [] } = one
    if (!uses.length) return text ? [{ role: 'assistant', content: text }] : []
    open = uses
    return [
      { role: 'assistant', content: text || null, tool_calls: uses.map(toolCall) },
      ...uses.map(({ id }) => ({
        ...{ role: 'tool' as const, tool_call_id: id },
        content: resultsAfter(said, place, id).join('\n') || NO_RESULT,
      })),
    ]
  })
}

/** Letters that a model still reads of what was found for earlier questions. */
const MOST_OF_OLD = 600

/** From somebody's own words on, as some models refuse to begin elsewhere; of older results only their beginning. */
function recentOf(all: Said[]) {
  const said = all.slice(
    Math.max(
      0,
      all.findIndex(({ who }) => who === 'person'),
    ),
  )
  const questions = said.flatMap(({ who }, place) => (who === 'person' ? place : []))
  const recent = questions.at(-2) ?? 0
  return said.map((one, place) =>
    one.who === 'skill' && place < recent && one.text.length > MOST_OF_OLD
      ? {
          ...one,
          text: `${one.text.slice(0, MOST_OF_OLD).replace(/\n.*$/, '')}\n(There was more: look it up again.)`,
        }
      : one,
  )
}

function resultsAfter(said: Said[], place: number, id: string) {
  const after = said.slice(place + 1)
  const end = after.findIndex(({ who }) => who !== 'skill')
  return after
    .slice(0, end < 0 ? undefined : end)
    .flatMap(one => (one.who === 'skill' && one.use === id ? [one.text] : []))
}

const NO_RESULT = 'Nothing yet: they were asked for more, or stopped it.'

const toolCall = ({ id, skill, values }: Use) => ({
  id,
  type: 'function' as const,
  function: { name: skill, arguments: JSON.stringify(values) },
})

/** What somebody asks, with what they took along and see: only of their last question, as earlier pages are closed. */
function wordsOf({ text, page, task }: Extract<Said, { who: 'person' }>, isLast: boolean) {
  if (!isLast) return text
  const { text: selected, ...attached } = task ?? {}
  // what lies open beside a list isn't in the text of the page
  const open = page && recordOnPage(page)
  return [
    text,
    page && data('page', open ? `${page.label}, where ${open.title} is open` : page.label),
    task && data('attached', JSON.stringify(attached)),
    selected && data('selected', selected),
    page?.screen && data('screen', page.screen),
  ]
    .filter(Boolean)
    .join('\n\n')
}

const data = (kind: string, text: string) => `<data kind="${kind}">\n${asDataText(text)}\n</data>`

/** Nothing in it can end the data that it stands in. */
export const asDataText = (text: string) => text.replaceAll(/<(?=\/?data)/gi, '‹')
