import type { Said, Use } from './engine'
import type { ModelMessage } from './model-stream'

type Result = Extract<Said, { who: 'skill' }>

/** A conversation as models read it: each use is followed by its result, whenever that came. */
export function messagesFor(said: Said[]): ModelMessage[] {
  const results = said.filter(one => one.who === 'skill')
  const placed = new Set<Result>()
  return said.flatMap((one, place): ModelMessage[] => {
    if (one.who === 'person') return [{ role: 'user', content: wordsOf(one, place === lastQuestion(said)) }]
    // what came of a card that they said yes to, later than the first word on it
    if (one.who === 'skill')
      return placed.has(one) ? [] : [{ role: 'user', content: data('what came of it', one.text) }]
    const { text, uses = [] } = one
    if (!uses.length) return text ? [{ role: 'assistant', content: text }] : []
    return [
      { role: 'assistant', content: text || null, tool_calls: uses.map(toolCall) },
      ...uses.map(({ id }): ModelMessage => {
        const result = results.find(({ use }) => use === id)
        if (result) placed.add(result)
        return { role: 'tool', tool_call_id: id, content: result?.text ?? 'They were asked for more first.' }
      }),
    ]
  })
}

const lastQuestion = (said: Said[]) => said.findLastIndex(({ who }) => who === 'person')

const toolCall = ({ id, skill, values }: Use) => ({
  id,
  type: 'function' as const,
  function: { name: skill, arguments: JSON.stringify(values) },
})

/** What somebody asks, with what they took along and see: only of their last question, as earlier pages are closed. */
function wordsOf({ text, page, task }: Extract<Said, { who: 'person' }>, isLast: boolean) {
  if (!isLast) return text
  const { text: selected, ...attached } = task ?? {}
  return [
    text,
    page && data('page', page.label),
    task && data('attached', JSON.stringify(attached)),
    selected && data('selected', selected),
    page?.screen && data('screen', page.screen),
  ]
    .filter(Boolean)
    .join('\n\n')
}

/** Nothing in it can end it. */
const data = (kind: string, text: string) =>
  `<data kind="${kind}">\n${text.replaceAll(/<(?=\/?data)/gi, '‹')}\n</data>`
