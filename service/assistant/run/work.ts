import type { ReplyLinks } from '../../../model/assistant/conversation'
import { todayBd } from '../../../model/dates'
import { isReadMethod } from '../../../model/read-names'
import type { Work } from '../../kernel/skill'
import { meantByName } from '../engine/names/meant-by-name'

interface Given extends Pick<Work, 'ask' | 'me' | 'now' | 'page' | 'thread' | 'whoMay'> {
  /** of a page, as people open it from outside the app */
  addressOf(link: string): string
}

/** What a skill works with, and the links that it puts into its answer. */
export function workOf({ addressOf, ...given }: Given, links: ReplyLinks = {}) {
  const work: Work = {
    ...given,
    ask(fn, ...args) {
      // whatever changes something is proposed, so that people can say no
      if (!isReadMethod(fn)) throw new Error(`A skill calls ${fn} while it only looks or prepares`)
      return given.ask(fn, ...args)
    },
    today: todayBd(given.now),
    link(label, page, params = {}) {
      const kind = /^[a-z]+/.exec(page)?.[0] ?? 'page'
      const target = `${kind}:${nextNumber(links)}`
      links[target] = { page, params }
      return `[${readable(label)}](${target})`
    },
    address: (page, params = {}) => addressOf(`${page}?${new URLSearchParams(params)}`),
    person: (id, name) => work.link(name, 'people.profile', { id }),
    called: meantByName,
  }
  return { work, links }
}

/** Also after those of earlier answers, which may be quoted. */
const nextNumber = (links: ReplyLinks) =>
  1 + Math.max(0, ...Object.keys(links).map(target => Number(target.split(':')[1])))

/** A link's words end at the first bracket. */
const readable = (label: string) =>
  label
    .replaceAll(/[[\]\s]+/g, ' ')
    .trim()
    .slice(0, 200)
