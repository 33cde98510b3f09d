import type { Thinking } from './thinking'

/** "Who was absent this month?", "tader moddhe sumi ache?": whether somebody stands in the list that was just told. */
export function amongThose({ turn: { messages }, request }: Thinking): string | undefined {
  const [who, ...others] = request.people
  if (!who || others.length || !asksSo(request.text)) return undefined
  const list = messages.findLastIndex(said => said.who === 'skill')
  // one after the other may be asked about
  const since = messages.slice(list + 1).filter(said => said.who === 'person')
  if (!since.every(({ text }) => asksSo(text))) return undefined
  const told = messages[list]?.text ?? ''
  const listed = told.split('\n').flatMap(line => (line.startsWith('- ') ? line.slice(2) : []))
  if (!listed.some(line => OF_PEOPLE.test(line))) return undefined
  const found = listed.find(line => line.startsWith(`[${who.text}]`))
  if (found) return `Yes: ${found.replaceAll(LINK, '$1')}`
  return AND_MORE.test(listed.at(-1) ?? '')
    ? `${who.text} isn’t among those that I listed. There are more: the page that I named has them all.`
    : `No, ${who.text} isn’t among them.`
}

const asksSo = (text: string) => AMONG_THEM.some(asked => asked.test(text.normalize('NFKC')))
const AMONG_THEM = [
  /\b(?:among|one of|in) (?:them|those|these|that list|the list)\b/i,
  new RegExp(
    '(?<![\\p{L}\\p{M}])(?:[teo]a?der|তাদের|এদের|ওদের) (?:mod?dh?[ey]|majh?e|মধ্যে|মাঝে) .*(?:ach?h?e|ase|as[ie]|chh?ilo?|আছে|ছিল)'.normalize(
      'NFKC',
    ),
    'iu',
  ),
]
const OF_PEOPLE = /^\[[^\]]+\]\(people:/
const LINK = /\[([^\]]+)\]\([^)]*\)/g
const AND_MORE = /^and [\d,]+ more /
