import { latinDigits } from '../../../model/bangla-digits'
import { WHOLE } from '../../../model/number-words'
import { sourceAsked } from './source-named'

const whole = (...ways: string[]) =>
  new RegExp(`^(?:${ways.join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'), 'iu')

/** How many of the best they want: "top 3", "sobcheye bhalo dui jon" */
export function howManyIn(text: string) {
  const [count] =
    text.normalize('NFKC').match(new RegExp(`(?<![\\p{L}\\p{M}\\d])${SOME}(?![\\p{L}\\p{M}\\d])`, 'iu')) ?? []
  return count ? (WHOLE.get(count.toLowerCase()) ?? Number(latinDigits(count))) : undefined
}

/** Who came furthest on the way to being hired */
export const FURTHEST = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:furthe?st|farthest|most advanced)(?: along| ahead| in the process)?|closest to (?:being hired|an offer)|sh?obch[ea]y?e (?:besh?i )?(?:agaise|egiye|dur(?:e)?)|সবচেয়ে (?:বেশি )?(?:এগিয়ে|আগাইছে|দূরে))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

const ONE =
  '(?: (?:ones?|applicants?|candidates?|person|people|of (?:them|those|these|all)|among (?:them|those|these)))*'
const AMONG_THEM = '(?:(?:[eo]der|tader|এদের|ওদের|তাদের) (?:mod?dh?e|majh?e|মধ্যে|মাঝে) )?'
const WHO = '(?:ke|kara|kon ?(?:jon|ta)|কে|কারা|কোন ?(?:জন|টা))'
const BEST_IN_BANGLA =
  '(?:sh?ob ?(?:ch[ae]y?[ei]|theke)|sh?obar (?:ch[ae]y?[ei]|theke)|সব ?(?:চেয়ে|চাইতে|থেকে)|সবার (?:চেয়ে|চাইতে|থেকে)) (?:bh?alo|যোগ্য|ভালো?)'
/** "Top 3", "sobcheye bhalo 2 jon": how many they want at most */
const SOME = '(?:[\\d০-৯]{1,2}|two|three|four|five|ten|dui|tin|ch?ar|pa[cn]+ch|দুই|তিন|চার|পাঁচ)'
const MOST = '(?:(?:sh?ob ?(?:ch[ae]y?[ei]|theke)|সব ?(?:চেয়ে|থেকে)) )?'
const MARKS = '(?:number|nombor|score|marks?|নম্বর|নাম্বার|স্কোর|মার্কস?)'
const [MORE, WHOSE] = ['(?:besh?i|bh?alo|valo|বেশি|ভালো?)', '(?:kar|কার)']

/** "Who is the best?", "sob cheye bhalo ke": says nothing of what it is about, and so only after applicants */
const BEST = whole(
  `(?:(?:and|so|ok|then) )*(?:(?:who|which)(?: one)?(?:['’]?s| is| are| was| were)? |show (?:me )?)?(?:the )?(?:(?:best|strongest|most (?:suitable|qualified))(?: ${SOME})?|top ${SOME}|${SOME} best)${ONE}(?: ?(?:jon|ta|জন|টা))?(?: ${WHO})?(?: (?:so far|now|yet))?`,
  `(?:(?:and|so|ok|then) )*(?:who|which)(?: one)?(?: of (?:them|those|these))? (?:looks?|seems?|is looking)(?: like)?(?: to be)? (?:the )?(?:best|strongest|most (?:suitable|qualified|promising))${ONE}(?: (?:so far|now|yet|on paper))*`,
  `(?:(?:and|so|ok|then) )*(?:who|which)(?: one)?(?: of (?:them|those|these))? (?:(?:has|had|have|got|did|does|scored?|came) )+(?:the )?(?:best|highest|most|top)(?: (?:scores?|marks?|points?|results?))?(?: in the test)?${ONE}`,
  `(?:(?:ar|tah?ole|আর|তাহলে) )?${AMONG_THEM}(?:${WHO} )?${MOST}${MORE} ${MARKS} (?:${WHO} )?(?:pa[iy]?(?:s|chh?)e|peye(?:chh?|s)e|pailo|pelo|korse|পেয়েছে|পাইছে|পেল|করেছে)(?: ${WHO})?`,
  `(?:(?:ar|tah?ole|আর|তাহলে) )?${AMONG_THEM}(?:${MOST}${MORE} ${MARKS} ${WHOSE}|${WHOSE} ${MARKS} ${MOST}${MORE}|${MARKS} ${MOST}${MORE} ${WHOSE})`,
  `(?:(?:ar|tah?ole|আর|তাহলে) )?${AMONG_THEM}(?:${WHO} )?${BEST_IN_BANGLA}(?: (?:candidate|applicant|prarthi|প্রার্থী))?(?: ${SOME})?(?: ?(?:jon|ta|জন|টা))?(?: ${WHO})?`,
)

/** "Who got as far as an interview?", "ইন্টারভিউ পর্যন্ত গেছে কারা": after one job, whoever is interviewed for that */
const INTERVIEWED = whole(
  '(?:and |so )?(?:who|how many|which ones?)(?: of them)? (?:has|have|had|is|are|was|were|gets?|got|made it|came|went|reached)(?: (?:invited|called|as far as|up to|to|for|in|being|an?|the|their|any))* interview(?:s|ed)?',
  `(?:(?:ar|আর) )?(?:${WHO} )?(?:interview|ইন্টারভিউ) ?(?:e|te|er|ে|তে|এ)?(?: (?:porjonto|পর্যন্ত))?(?: (?:[gd]i?[ey]?[sc]h?e|gechh?e|achh?e|ase|ডাক|গেছে|গেছেন|আছে|দিয়েছে|দিছে|দিবে|dibe|debe))?(?: ${WHO})?`,
)

/** "Which of them came this week?", "eder moddhe ke ke asche", without the days in it; "who came?" alone asks for colleagues */
const CAME = whole(
  '(?:and |so )?(?:who|which|how many)(?: ones?)? (?:of|among|from) (?:them|those|these)(?: (?:have|has|are|were|is|come|came|applied|apply|new|in))+',
  '(?:(?:ar|আর) )?(?:[eo]der|tader|এদের|ওদের|তাদের) (?:mod?dh?[ey]|majh?e|মধ্যে|মাঝে) (?:ke ke|kara|ke|(?:koy|koto) ?jon|কে কে|কারা|কে|(?:কয়|কত) ?জন) (?:(?:a(?:be|bi)don|apply|আবেদন|অ্যাপ্লাই) (?:kor\\S+|কর\\S+)|as(?:ch|s|ech|il)\\S*|ais\\S*|es+e?ch?h?\\S*|এসে\\S*|আস\\S*|notun|নতুন)',
)

/** "Which of them are good enough for an interview?": that is for people to say, of those who still wait for it */
const GOOD_ENOUGH = whole(
  '(?:and |so )?(?:who|which|how many|are any|is any(?:body|one)?)(?: ones?| of (?:them|those|these)| among (?:them|those|these))*(?: (?:is|are|looks?|seems?))? (?:good enough|worth|fit|suitable|ready|strong enough|qualified)(?: (?:to|for|an?|the|be|call(?:ed|ing)?|invit(?:e|ed|ing)|see(?:ing)?|meet(?:ing)?|interview(?:s|ed|ing)?|in|them|next))*',
)

/** "The best three with their scores", "sobcheye bhalo 3 jon er nam dao score shoho": each is told with both */
const WITH_SCORES = new RegExp(
  `(?:[, ]+(?:(?:with|and|plus) (?:(?:their|the|test|names?|and) )*(?:names?|scores?|marks?|points|results?)|${MARKS}(?: ?(?:gul[ao]|গুল[োা]))? ?(?:sh?oho|সহ)|(?:er |der |এর |দের )?(?:na+m|নাম)(?: ?(?:gul[ao]|গুল[োা]))?(?: (?:dao|den|din|bolo|bolen|দাও|দেন|দিন|বলো|বলেন))?|(?:dao|den|din|bolo|bolen|দাও|দেন|দিন|বলো|বলেন)))+(?=[^\\p{L}\\p{N}]*$)`.normalize(
    'NFKC',
  ),
  'iu',
)

/** What tells it of the applicants for a job that was just spoken of. */
export function rankedAmongThem(said: string, { job, fresh }: Record<string, unknown>) {
  const text = said.replace(WITH_SCORES, '')
  if (job && GOOD_ENOUGH.test(text)) return { skill: 'job_applicants', values: { job, left: 'to review' } }
  if (CAME.test(text))
    return job ? { skill: 'job_applicants', values: { job } } : { skill: 'hiring_applied', values: {} }
  const source = sourceAsked(text)
  if (source) return { skill: 'job_applicants', values: { ...(job ? { job } : {}), source } }
  if (job && INTERVIEWED.test(text)) return { skill: 'hiring_calls', values: { whose: job } }
  const ranked = FURTHEST.test(text) ? { furthest: text } : BEST.test(text) ? { best: text } : undefined
  return (
    ranked && {
      skill: 'job_applicants',
      values: { ...(job ? { job } : {}), ...(fresh ? { fresh } : {}), ...ranked },
    }
  )
}
