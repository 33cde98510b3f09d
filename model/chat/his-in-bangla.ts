import { isSomebody } from './others-named'
import { WHENS } from './request-in-bangla'

/**
 * "Or machine ta nosto": where what follows is Bangla, “or” is ওর and no English word, so it is written as “tar” is. "Sumi or Hasina ke"
 * has it between two, and no sentence begins there.
 */
export const withHisSpelled = (text: string) => text.replaceAll(HIS_IN_SHORT, 'tar')

const SENTENCE_BEGINS = '(?<=^|[,.;:!?] ?|\\b(?:bol(?:o|en|un|ben)|jana(?:o|n|ben)|d(?:ao|en|in|io)|je) )'
/** Words that also stand right behind “or” */
const ASKS = 'koto|kobe|kokhon|koi|kothay|kon|ke|kar|keno|kemon'
const ENDS =
  'ki|ta|na|nai|nei|dao|den|bolo|bolen|dekhao|a[sc]h?e|lagbe|hobe|ho[iy]e?s?c?h?e|hocche|ge[sc]h?e|pabe|parbe|nosto|kharap|bondho|osh?ustho|baki|dorkar|(?:kor|rakh|an|di|ni|ja|ash|as|dekh|bol|patha)(?:be|ben|te|[sc]h?e)'
const ALONE = '(?:(?:phone|mobile) )?(?:number|boss|manager|chh?uti|beton|shift)[\\s?.!]*$'
const HIS_IN_SHORT = new RegExp(
  `${SENTENCE_BEGINS}or(?= (?:(?:${ASKS})\\b|${ALONE}|(?!\\d)[^\\s,.;?!]+ (?:[^,.;?!]{0,60} )?(?:${ENDS}|${ASKS})\\b))`,
  'gi',
)

/** "5tar moddhe tar pipeline update korben", "… unar nijer report diben": the reader's own, where nobody else is named before it. */
export function withYoursInBangla(typed: string, names: string[]) {
  const said = typed.normalize('NFC')
  const { early = '', whose = '' } = (THEIRS_THEN.exec(said) ?? THEIR_OWN.exec(said))?.groups ?? {}
  if (!whose || namesSomebody(early, names)) return undefined
  const [yours, you] = /^[a-z]/i.test(whose) ? ['apnar', 'apni'] : ['আপনার', 'আপনি']
  return early + (/(?:r|র)$/i.test(whose) ? yours : you) + said.slice(early.length + whose.length)
}

const namesSomebody = (text: string, names: string[]) =>
  WITH_SOMEBODY.test(text) ||
  text.split(/[^\p{L}\p{M}]+/u).some(word => isSomebody(word) || names.some(name => isCalled(name, word)))
const isCalled = (name: string, word: string) => name.toLowerCase() === word.toLowerCase()
const WITH_SOMEBODY =
  /(?:^|\s)\S+ ?(?:ke|কে|(?:er|r|ের|র) (?:sh?athe|sh?onge|ka[cs]h?e?|সাথে|সঙ্গে|কাছে?))(?![\p{L}\p{M}])/iu

const HIS = 'tar|unar|onar|তার|তাঁর|উনার|ওনার|ওর'
/** Of "5 tar meeting", that is the hour; "kal or porshu" names two days. */
const THEIRS_THEN = new RegExp(
  `^(?<early>(?:${WHENS} )*)(?<![\\d০-৯] )(?<whose>${HIS}|or(?! ${WHENS}(?![\\p{L}\\p{M}]))(?=.*[a-z]ben[\\s.!]*$)) `.normalize(
    'NFC',
  ),
  'iu',
)
const THEIR_OWN = new RegExp(
  `^(?<early>(?:.*?\\s)?)(?<whose>${HIS}|or|uni|tini|উনি|তিনি) (?:nijer|নিজের)(?![\\p{L}\\p{M}])`.normalize(
    'NFC',
  ),
  'isu',
)
