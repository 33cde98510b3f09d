const form = (...parts: string[]) => new RegExp(`^${parts.join('')}[\\s.!।]*$`.normalize('NFKC'), 'iu')

const PLEASE = '(?:please |pls )?'
const NOT = "(?:do not|don'?t|never) (?:ever )?"
/** "Don't call me again" and "stop calling them" name nobody to leave alone. */
const CONTACT =
  '(?<contact>(?!(?:me|us|him|her|them|it|any\\p{L}*|every\\p{L}*|all|my|the|ama|amade|o|ta|tade|ode|ei|oi|আমা|ও|তা)(?:r|ke|কে|র)?(?!\\p{L}|\\p{M}))\\S.{1,80}?)'
const AGAIN = ' (?:again|any ?more|any longer|ever(?: again)?)'
const WRITTEN = '(?:calls?|messages?|msgs?|sms|texts?|e?-?mails?)'

const FORMS = [
  form(PLEASE, NOT, '(?:call|ring|phone|contact|message|text|e?-?mail|write(?: to)?) ', CONTACT, AGAIN),
  form(
    PLEASE,
    'stop (?:calling|ringing|phoning|contacting|messaging|texting|e?-?mailing|writing to) ',
    CONTACT,
    `(?:${AGAIN})?`,
  ),
  form(PLEASE, NOT, `send ${CONTACT} any ?more ${WRITTEN}`),
  form(PLEASE, NOT, `send (?:any ?more )?${WRITTEN} to ${CONTACT}`, AGAIN),
  form(
    `${CONTACT} ?(?:ke|কে|(?<=[\\d০-৯] ?)(?:e|te|এ|তে)|(?:number|nombor|নম্বর|নাম্বার) ?(?:e|te|এ|ে)) (?:ar|আর) (?:kokhono |kono ?din |কখনো |কোনোদিন )?`,
    '(?:call|phone|fon|message|msg|sms|mail|jogajog|কল|ফোন|মেসেজ|মেইল|যোগাযোগ) \\S+ (?:na|না)',
  ),
]

/** Whom nobody is to call or write to any more: "never call Azad Textile Agency again", "Azad ke ar phone diben na". */
export const leftAlone = (text: string) =>
  FORMS.map(one => one.exec(text)?.groups?.contact).find(contact => contact)
