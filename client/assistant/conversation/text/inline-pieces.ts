import { isTimesSign } from './times-sign'

export interface InlinePiece {
  kind: 'text' | 'bold' | 'code' | 'aside' | 'link'
  text: string
  /** where a link leads, by its name among the links of the reply */
  target?: string
}

const LINK = /\[([^\]\n]{1,200})\]\(([a-z]+:[\w#.-]{1,60})\)/
const BOLD_LINK = new RegExp(`\\*\\*(${LINK.source})\\*\\*`, 'g')
/** `[label`, `[label]` or `[label](leave:` */
const HALF_LINK = /\[([^\]\n]{0,200})(?:\](?:\((?:[a-z]*|[a-z]+:[\w#.-]{0,60}))?)?$/

/** Links are never bold, and half a link never shows its marks while the reply is being written. */
export function withTidyLinks(text: string, isTyping: boolean) {
  const tidy = text.replace(BOLD_LINK, '$1')
  return isTyping ? tidy.replace(HALF_LINK, '$1') : tidy
}

/** A line by what its marks say; marks without a partner are left out. */
export function inlinePieces(line: string): InlinePiece[] {
  // text, label, target, text, …
  const parts = line.split(LINK)
  return parts.flatMap((part, place): InlinePiece[] => {
    if (place % 3 === 0) return runsOf(part)
    if (place % 3 === 2) return []
    return [{ kind: 'link', text: part.replaceAll('*', ''), target: parts[place + 1] }]
  })
}

const RUN = /\*\*([^*]+)\*\*|`([^`]+)`|\*([^*\s][^*]*)\*/g

function runsOf(text: string): InlinePiece[] {
  const pieces: InlinePiece[] = []
  let end = 0
  for (const { 0: run, 1: bold, 2: code, 3: aside, index } of text.matchAll(RUN)) {
    if (aside && isTimesSign(text, index)) continue
    pieces.push({ kind: 'text', text: withoutMarks(text.slice(end, index)) })
    if (bold) pieces.push({ kind: 'bold', text: bold })
    if (code) pieces.push({ kind: 'code', text: code })
    if (aside) pieces.push({ kind: 'aside', text: aside })
    end = index + run.length
  }
  return [...pieces, { kind: 'text' as const, text: withoutMarks(text.slice(end)) }].filter(
    ({ text }) => text,
  )
}

const withoutMarks = (text: string) =>
  text.replace(/[*`]/g, (mark, place) => (mark === '*' && isTimesSign(text, place) ? mark : ''))
