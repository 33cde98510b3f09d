import { DONE, type Said } from '../engine'

/** What was last found, done or asked, as it was told; `isJustNow` where nobody said more since than what is being read */
export function lastAnswer(messages: Said[]) {
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  const said = messages[place]
  const text = said?.text ?? ''
  const isJustNow = messages.slice(place).filter(({ who }) => who === 'person').length <= 1
  return { said, text, isJustNow, isDone: text.startsWith(DONE) }
}

export const lastTold = (messages: Said[]) => lastAnswer(messages).text

/** The same with all that was told along with it */
export function lastAnswers(messages: Said[]) {
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  const asked = messages.slice(0, place + 1).findLastIndex(({ who }) => who === 'person')
  return messages.slice(asked + 1, place + 1).flatMap(({ who, text }) => (who === 'skill' ? text : []))
}

export function toldRightBefore(messages: Said[]) {
  const { text, isJustNow } = lastAnswer(messages)
  return isJustNow ? text.trim() : ''
}

/** What was last told, or those lines of it alone that they asked for since, as with “which of them are Fahim's?” or “who is most overdue?” */
export function lastMeant(messages: Said[]) {
  const told = lastTold(messages)
  const meant = linesPicked(messages)
  return meant.length ? meant.map(line => `- ${line}`).join('\n') : told
}

/** Those lines, where it weren't all of them */
export function linesPicked(messages: Said[]) {
  const since = messages.findLast(({ who }) => who !== 'person')
  const [first = '', ...others] = since?.who === 'vexo' ? since.text.split('\n') : []
  // the list itself, which begins at once
  if (first.startsWith('- ')) return []
  const listed = pointsTold(lastTold(messages))
  const toldIn = (lines: string[]) =>
    listed.filter(line =>
      lines.some(one => one.replaceAll(LINK, '$1').endsWith(` ${line.replaceAll(LINK, '$1')}`)),
    )
  const one = toldIn([first])
  const meant = one.length ? one : toldIn(others)
  return meant.length < listed.length ? meant : []
}

/** The lines of a list that was told, with “and 5 more” at its end where there are more. */
export const pointsTold = (told: string) =>
  told.split('\n').flatMap(line => (line.startsWith('- ') ? line.slice(2) : []))

/** "**Waiting for somebody or something:**" is no part of what is late, though it stands below. */
export const withoutBesides = (told: string) => told.split(/(?<=^- .*)\n+\*\*[^*\n]+:\*\*$/m, 1)[0] ?? ''

export const AND_MORE = /^and [\d,]+ more /

/** "The last payments:" are some of them, though no line says that there are more. */
export const ONLY_LAST = /\bThe last [^\n:]{2,40}:(?:\*\*)?$/m
export const LINK = /\[([^\]]+)\]\([^)]*\)/g

/** How the one they picked from a list is told: whoever stands there is “her” from then on. */
export const THAT_IS = 'That is'
