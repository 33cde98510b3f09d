import { givenName } from '../names'
import type { ChatMessage, MessagePreview } from './chat'

const LONGEST_PREVIEW = 140

type Previewed = Pick<ChatMessage, 'authorId' | 'author' | 'kind' | 'body' | 'at' | 'deleted'> & {
  files: { name: string; mime: string }[]
  cards: unknown[]
}

/** A message in one line, as lists of conversations show it. */
export function messagePreview(message: Previewed): MessagePreview {
  const { authorId, author, kind, at, deleted } = message
  return { by: authorId, author, kind, text: previewText(message).slice(0, LONGEST_PREVIEW), at, deleted }
}

function previewText({ body, files, cards, kind, deleted }: Previewed) {
  if (deleted) return 'Message deleted'
  if (kind === 'call') return 'Call'
  return plainText(body) || attachmentsText(files) || (cards.length ? 'Shared a record' : '')
}

/** Without the marks of bold and code, in one line. */
export const plainText = (body: string) =>
  body
    .replaceAll(/\*\*([^*\n]+)\*\*/g, '$1')
    .replaceAll(/`([^`\n]+)`/g, '$1')
    .replaceAll(/\s+/g, ' ')
    .trim()

function attachmentsText([first, ...others]: Previewed['files']) {
  if (!first) return ''
  const name = first.mime.startsWith('image/')
    ? 'Photo'
    : first.mime.startsWith('audio/')
      ? 'Voice message'
      : first.name || 'File'
  return others.length ? `${name} and ${others.length} more` : name
}

interface Named {
  id: string
  name: string
}

/** Whose full or given name stands behind an @. */
export const mentionIds = (text: string, people: Named[]) =>
  text.includes('@')
    ? people
        .filter(({ name }) => [name, givenName(name)].some(own => isMentioned(text, own)))
        .map(({ id }) => id)
    : []

export function isMentioned(text: string, name: string) {
  const literal = name.replaceAll(/[.*+?^${}()|[\]\\]/g, String.raw`\$&`)
  return Boolean(name) && new RegExp(String.raw`(^|\s)@${literal}($|[\s,.!?;:'")\]])`, 'iu').test(text)
}

export const callsEverybody = (text: string) => /(^|\s)@(everyone|channel)($|[\s,.!?;:'")\]])/i.test(text)

export type TextPart =
  | { kind: 'text' | 'bangla' | 'link' | 'all' | 'bold' | 'code'; text: string }
  | { kind: 'mention'; text: string; id: string }

const TOKEN = new RegExp(
  [
    String.raw`(?<link>https?://[^\s<]+[^\s<.,;:!?)\]'"])`,
    '(?<all>@everyone|@channel)',
    String.raw`(?<mention>@[\p{L}\p{M}.'-]+(?: [\p{L}\p{M}.'-]+)?)`,
    String.raw`\*\*(?<bold>[^*\n]+)\*\*`,
    '`(?<code>[^`\\n]+)`',
  ].join('|'),
  'gu',
)
const BANGLA = /[\u0980-\u09FF][\u0980-\u09FF\s,.!?।]*/g

/** What a message is drawn from; `mentioned` are the people whom it names. */
export function textParts(text: string, mentioned: Named[]): TextPart[] {
  const parts: TextPart[] = []
  let done = 0
  for (const { index, 0: token, groups = {} } of text.matchAll(TOKEN)) {
    parts.push(...runsOf(text.slice(done, index)))
    done = index + token.length
    const [kind, inner = ''] = Object.entries(groups).find(([, found]) => found !== undefined) ?? []
    if (kind === 'mention') parts.push(...mentionParts(token, mentioned))
    else parts.push({ kind: kind as 'link', text: inner })
  }
  return [...parts, ...runsOf(text.slice(done))]
}

function mentionParts(token: string, people: Named[]): TextPart[] {
  const typed = token.slice(1).toLowerCase()
  const begins = (name: string) => name && typed.startsWith(name.toLowerCase())
  const byName = people.find(({ name }) => begins(name))
  const person = byName ?? people.find(({ name }) => begins(givenName(name)))
  if (!person) return runsOf(token)
  const end = (byName ? person.name : givenName(person.name)).length + 1
  return [{ kind: 'mention', id: person.id, text: token.slice(0, end) }, ...runsOf(token.slice(end))]
}

/** Bangla takes a font of its own. */
function runsOf(text: string): TextPart[] {
  const parts: TextPart[] = []
  let done = 0
  const plain = (end?: number) => {
    if (text.slice(done, end)) parts.push({ kind: 'text', text: text.slice(done, end) })
  }
  for (const { index, 0: run } of text.matchAll(BANGLA)) {
    plain(index)
    parts.push({ kind: 'bangla', text: run })
    done = index + run.length
  }
  plain()
  return parts
}
