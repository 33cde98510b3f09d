const [WHO, NOT] = [
  '(?<who>[\\p{L}\\p{M}]+(?: (?!and )[\\p{L}\\p{M}]+){0,2}?)',
  "(?<!(?:they|we|i|you) )(?:don['’]?t|do not|never|without)",
]
const LEARNS = '(?:sees?|reads?|knows?|hears?|finds? out)'
const END = '(?: (?:it|this|that|out|of|about))*(?=\\s*(?:[:,;.!।)]|$))'
const LEARNS_IN_BANGLA = '(?:jan|dekh|por|shun|জান|দেখ|পড়|শুন)'

/** "Don't let Tanvir see it", "he must not know", "tanvir jeno na jane": what somebody says of who reads their words, and not in them. */
const FORMS = [
  `${NOT} let(?:ting)? ${WHO} ${LEARNS}${END}`,
  `${NOT} (?:tell|show|inform|includ)(?:e|ing)? (?:(?:it|this) to )?${WHO}${END}`,
  `(?:keep|hide) (?:it|this) from ${WHO}${END}`,
  `(?<who>[\\p{L}\\p{M}]+) (?:must|should|may) ?n(?:o|['’])?t ${LEARNS}${END}`,
  `(?:only|just) ${WHO} (?:(?:can|should|may|must|will|to) )?${LEARNS}${END}`,
  `(?<who>[\\p{L}\\p{M}]+?)(?: ?(?:ke|কে))? (?:jeno|jno|যেন) (?:(?:na|না) ${LEARNS_IN_BANGLA}|${LEARNS_IN_BANGLA}\\S* (?:na|না))\\S*`,
  `(?<who>[\\p{L}\\p{M}]+?) ?(?:ke|কে) (?:bol|dekha|jana|বল|দেখা|জানা)\\S* (?:na|না)(?=\\s*(?:[:,;.!।)]|$))`,
]
/** The same, for a form of many. */
export const KEPT_FROM = FORMS.map(form => form.replace('?<who>', '?:'))

const PATTERNS = FORMS.map(
  form => new RegExp(`(?<![\\p{L}\\p{M}])${form}(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu'),
)

/** Who isn't to read what somebody writes, or who alone is, as they say it there. */
export const keptFrom = (text: string) =>
  PATTERNS.flatMap(form => form.exec(text.normalize('NFKC'))?.groups?.who ?? [])
