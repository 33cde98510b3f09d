import { BEHIND_HER } from './her-or-you'

/**
 * "I spoke to Azad Rahman", "called golam": somebody who works elsewhere, whom “him” behind it means. Of a single word in small letters
 * nobody can be sure that it's a name.
 */
export function strangerNamed(text: string) {
  for (const { 0: all, index, groups = {} } of text.matchAll(MET)) {
    const { name = '', got } = groups
    const words = name.split(' ')
    if (words.some(word => NO_NAME.test(word)) || (got && !words[1])) continue
    const isSure = words.every(word => /^\p{Lu}/u.test(word)) || (!got && words.length > 1)
    return { word: words[0] ?? '', index: index + all.length - name.length, isSure }
  }
  const { 0: whole = '', index = 0 } = IN_FULL.exec(text) ?? {}
  const [word = ''] = whole.split(' ')
  return word && !NO_NAME.test(word) ? { word, index, isSure: true } : undefined
}

/** "I know Ruma Akter": a name with a last one that only people have */
const IN_FULL =
  /(?<!\p{L})(?!(?:mr|mrs|ms|md|mst|the|and|about|with|for|to|from|is|was)(?!\p{L}))\p{L}{3,} (?:akh?ter|aktar|khatun|begum|sultana|parve?in|yeasmin|yasmin|nahar|banu|uddin|hoss?ain|hossen|chowdhury|chaudhury|sarker|talukder|mollah?|sheikh|bh?uiyan?|rahman|ahmed|iqbal|haque|hoque)(?!\p{L})/iu

const WORD = "\\p{L}[\\p{L}\\p{M}.'’-]*"
const MET = new RegExp(
  `(?<!\\p{L})(?:(?:sp(?:eak|oken?|eaking)|talk(?:ed|ing)?) (?:to|with)|met(?: with)?|visited|called|phoned|rang|emailed|texted|(?<got>got|signed|won|lost)|(?:orders?|deal|payment|money|call|mail|reply) (?:from|with))(?!${BEHIND_HER}) (?<name>${WORD}(?:(?!${BEHIND_HER}) ${WORD})?)`,
  'giu',
)
/** "Spoke to HR", "called head office", "got your message", "got new needles" */
const NO_NAME =
  /^(?:hr|it|payroll|accounts?|accounting|finance|admin|management|maintenance|security|production|sewing|cutting|sales|resources|offices?|stores?|banks?|police|hospital|team|staff|line|floor|department|every(?:one|body)|all|both|people|you|your|him|his|hers?|them|their|me|us|no|new|old|more|sick|paid|late|(?!das$|biswas$|ferdous$|abbas$|ilias$|anis$|idris$|younus$)\p{Ll}+s)$/u
