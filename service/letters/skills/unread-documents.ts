import { plural } from '../../../model/words'
import { tellingWords } from '../../documents'
import type { Work } from '../../kernel/skill'

export type UnreadDocument = Awaited<ReturnType<typeof unreadDocuments>>[number]

/** So many of the latest are looked at. */
const LATEST = 20

/** What was sent to many and some of them haven't read, or confirmed where they are asked to. */
export async function unreadDocuments(work: Work, what = '') {
  const items = await sentDocuments(work, what)
  const details = await Promise.all(items.map(({ id }) => work.ask('docs.detail', id)))
  return items.flatMap(({ id, title, kind, by, mine, needsAck }, place) => {
    const { recipients = 0, done = 0, archived = true } = details[place] ?? {}
    const left = recipients - done
    return archived || left <= 0 ? [] : [{ id, title, kind, by, mine, needsAck, recipients, left }]
  })
}

/** Whatever people call them: “ছুটির নীতিমালা” mostly bears the title “Leave policy”. */
export async function sentDocuments(work: Work, what: string) {
  const called = (q: string) => work.ask('docs.register', { show: 'files', limit: LATEST, ...(q && { q }) })
  for (const q of new Set([what, tellingWords(what).join(' ')])) {
    const { items } = await called(q)
    if (items.length || !what) return items
  }
  // লিভ পলিসি is how it sounds
  return work.called((await called('')).items, ({ title }) => title, what)
}

export const unreadText = ({ title, left, recipients }: UnreadDocument) =>
  `**${title}**: unread by ${left} of ${plural(recipients, 'person', 'people')}`
