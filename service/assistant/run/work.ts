import type { ReplyLinks } from '../../../model/assistant/conversation'
import { todayBd } from '../../../model/dates'
import type { Work } from '../../kernel/skill'

/** What a skill works with, and the links that it puts into its answer. */
export function workOf(given: Pick<Work, 'ask' | 'me' | 'now' | 'page'>, links: ReplyLinks = {}) {
  const work: Work = {
    ...given,
    today: todayBd(given.now),
    link(label, page, params = {}) {
      const kind = /^[a-z]+/.exec(page)?.[0] ?? 'page'
      const target = `${kind}:${Object.keys(links).length + 1}`
      links[target] = { page, params }
      return `[${readable(label)}](${target})`
    },
  }
  return { work, links }
}

/** A link's words end at the first bracket. */
const readable = (label: string) =>
  label
    .replaceAll(/[[\]\s]+/g, ' ')
    .trim()
    .slice(0, 200)
