/*
 * Offers models a tool that looks words up on the web, as long as a search service is set and a
 * model is in use. The tool goes through the `vexo.search` call and hands back two things: a text
 * for the model to read, and the pages as sources to show with the answer.
 */
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { withoutMarks } from '../../kernel/quote'
import { needed, type Skill, skill, someText } from '../../kernel/skill'
import { modelsInUse } from '../engine/model/in-use'

/** For models alone, and none of the tools for AI apps: the built-in rules can make nothing of a page, and apps search by themselves. */
export const webSkills = (call: ReadCall): Skill[] =>
  call.office.settings.webSearch && modelsInUse(call).length ? [searchTheWeb] : []

const searchTheWeb = skill({
  name: 'search_web',
  title: 'Look something up on the web',
  module: 'core',
  by: 'vexo.search',
  asked: ['What does the new VAT rule say about exports?', 'What does a fire licence cost now?'],
  takes: {
    words: needed(
      someText('what to search for: nothing that stands in VexoKX, such as names, numbers or amounts'),
      'What shall I look up?',
    ),
  },
  async run(work, { words }) {
    const pages = await work.ask('vexo.search', words)
    if (!pages.length) return { text: 'The web search found nothing. Try other words.' }
    // Title, address and text are cleaned as one line, and the title once more for the sources:
    // `VAT **rules**` is shown as `VAT rules` in both.
    const points = pages.map(({ url, title, text }) => `- ${withoutMarks(`${title} (${url}): ${text}`)}`)
    return {
      text: `What pages on the web say:\n\n${points.join('\n')}`,
      found: plural(pages.length, 'page'),
      isWritten: true,
      sources: pages.map(({ url, title }) => ({ url, title: withoutMarks(title) })),
    }
  },
})
