/**
 * Papers are drafted as plain text: `## ` begins a heading, `:: ` a centred line, `- ` and `1. ` items, `|…|` rows of a
 * table, `---` a rule, `<<page>>` a new page; `**bold**`, `__underlined__` and `*italic*` within a line. A backslash makes
 * the next character plain. Blank lines stand between blocks. A cell of nothing but `<<sign>>` has room for a signature.
 */

export const ROOM_TO_SIGN = '<<sign>>'

/** One line that prints as it was typed. */
export const escapePaper = (value: string | number | undefined) =>
  String(value ?? '')
    .replaceAll(/[\\*_|]/g, '\\$&')
    .replace(/^(?=[#\-:[<]|\d+\.)/, '\\')
    .replaceAll(/\r?\n|\r/g, ' ')

/** Several lines, with the blank ones between their paragraphs. */
export const escapePaperLines = (text: string) => linesOf(text).map(escapeFilled).join('\n')

/** Several lines that stay one paragraph, such as an address. */
export const escapePaperJoined = (text: string) => escapedLines(text).join('\n')

/** The same as a list, for an address block. */
export const escapedLines = (text: string) =>
  linesOf(text)
    .map(line => line.trim())
    .filter(Boolean)
    .map(escapePaper)

const linesOf = (text: string) => text.split(/\r\n|\r|\n/)

const escapeFilled = (line: string) => (line.trim() ? escapePaper(line) : '')
