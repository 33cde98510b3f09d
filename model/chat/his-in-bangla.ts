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
