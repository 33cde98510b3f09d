import { inOneLine } from '../../model/words'

/** What somebody wrote, as an answer of the assistant quotes it. */
export function quote(text: string, most = Infinity) {
  const line = withoutMarks(text)
  return `“${line.length > most ? `${line.slice(0, most - 2).trimEnd()}…` : line}”`
}

/** It can't end its quotation, begin a line of its own or link anywhere, and so be taken for what the assistant says. */
export const withoutMarks = (text: string) =>
  inOneLine(text.replaceAll(/[*`]/g, ''))
    .replaceAll('[', '(')
    .replaceAll(']', ')')
    .replaceAll('“', '‘')
    .replaceAll('”', '’')
