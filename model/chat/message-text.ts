/*
 * Turns the body of a message into what readers see, and finds whom it names. For lists,
 * messagePreview makes one short line, falling back from the text to the files and then to the
 * cards. For the conversation itself, textParts walks the body from token to token and hands the
 * stretches between them to runsOf, which splits off Bangla. Names are matched against people whom
 * the caller passes in.
 */
import { banglaRuns } from '../bangla-runs'
import { givenName } from '../names'
import { literally } from '../words'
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
  // This goes first, so that no text or file name of a deleted message gets into its preview.
  if (deleted) return 'Message deleted'
  if (kind === 'call') return 'Call'
  // A body of nothing but spaces is empty once plainText has trimmed it, so the files speak for
  // it.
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
  // Three files that begin with a picture give "Photo and 2 more".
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
  // With an empty name the pattern would match a lone @, hence the check before it.
  return (
    Boolean(name) && new RegExp(String.raw`(^|\s)@${literally(name)}($|[\s,.!?;:'")\]])`, 'iu').test(text)
  )
}

export const callsEverybody = (text: string) => /(^|\s)@(everyone|channel)($|[\s,.!?;:'")\]])/i.test(text)

export type TextPart =
  | { kind: 'text' | 'bangla' | 'link' | 'all' | 'bold' | 'code'; text: string }
  | { kind: 'mention'; text: string; id: string }

const TOKEN = new RegExp(
  [
    String.raw`(?<link>https?://[^\s<]+[^\s<.,;:!?)\]'"])`,
    '(?<all>@everyone|@channel)',
    String.raw`(?<mention>@)(?=\p{L})`,
    String.raw`\*\*(?<bold>[^*\n]+)\*\*`,
    '`(?<code>[^`\\n]+)`',
  ].join('|'),
  'gu',
)

/** What a message is drawn from; `mentioned` are the people whom it names. */
export function textParts(text: string, mentioned: Named[]): TextPart[] {
  const parts: TextPart[] = []
  let done = 0
  const add = (part: TextPart, from: number, to: number) => {
    parts.push(...runsOf(text.slice(done, from)), part)
    done = to
  }
  for (const { index, 0: token, groups = {} } of text.matchAll(TOKEN)) {
    // Only the alternative that matched has a group with text. For "**Now**" that is "Now", while
    // the whole token's 7 characters are passed over.
    const [kind, inner = ''] = Object.entries(groups).find(([, found]) => found !== undefined) ?? []
    if (kind !== 'mention') {
      add({ kind: kind as 'link', text: inner }, index, index + token.length)
      continue
    }
    const named = namedAt(text.slice(index + 1), mentioned)
    // With nobody found, `done` stays where it was, and the @ goes out as plain text with what
    // surrounds it.
    if (!named) continue
    const end = index + 1 + named.length
    add({ kind, id: named.id, text: text.slice(index, end) }, index, end)
  }
  return [...parts, ...runsOf(text.slice(done))]
}

/** Whose name a text begins with, and how long it is there; the full name goes before the given one. */
function namedAt(text: string, people: Named[]) {
  const typed = text.toLowerCase()
  for (const nameOf of [({ name }: Named) => name, ({ name }: Named) => givenName(name)])
    for (const person of people) {
      const { length } = nameOf(person)
      const isNamed =
        typed.startsWith(nameOf(person).toLowerCase()) && !/^[\p{L}\p{M}]/u.test(text.slice(length))
      // Every text starts with an empty name, so a length of 0 doesn't count.
      if (length && isNamed) return { id: person.id, length }
    }
  return undefined
}

const runsOf = (text: string): TextPart[] =>
  banglaRuns(text).map(({ text, isBangla }) => ({ kind: isBangla ? 'bangla' : 'text', text }))
