import type { Turn } from '../engine'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { lastUses } from './how-it-stands'
import { LINK, lastTold, pointsTold } from './points-told'

/**
 * "Who am I interviewing tomorrow?", "what did she do before?", "where can I see her CV?": that, asked of each of those applicants it may be
 * about, and of no colleague.
 */
export function applicantsTold({ messages, skills }: Turn, { text, task }: Asked): string[] {
  const ask = task ? undefined : OF_THEM.find(([form]) => form.test(text.normalize('NFKC')))?.[1]
  if (!ask) return []
  const isOfApplicants = lastUses(messages).some(use =>
    slotsOf(skills.find(({ name }) => name === use.skill)).some(([, { names }]) =>
      names?.includes('candidates'),
    ),
  )
  // elsewhere than in a list, it is a page
  const lines = isOfApplicants ? pointsTold(lastTold(messages)) : []
  const names = lines.flatMap(line => Array.from(line.matchAll(APPLICANT), ([, name = '']) => name))
  return [...new Set(names)].map(ask)
}

const APPLICANT = new RegExp(LINK.source.replace('\\([^)]*\\)', '\\(hiring:\\d+\\)'), 'g')

const PAST =
  '(?:experience|background|work history|career|(?:last|previous|old|former|earlier) (?:job|work|company|employer)s?)'
const PAST_IN_BANGLA = '(?:experience|ob?h?iggota|অভিজ্ঞতা|এক্সপেরিয়েন্স)'
const THEIR_IN_BANGLA = '(?:tar|taar|or|[uo]nar|তার|ওর|তাঁর|[উও]নার)'
const OF_THEIR_PAST = writtenSo(
  `^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:${[
    '(?:what|where) (?:did|has|had|was) (?:s?he|they) (?:do|work|done|worked|doing|working)(?: (?:before|earlier|until now|so far|previously|last))+(?: (?:this|that|applying))?',
    'where (?:did|has) (?:s?he|they) work(?:ed)?',
    `(?:(?:tell me|what|how|show me)(?:['’]?s| is| was| are| were)? (?:(?:more )?about )?)?(?:his|her|their) (?:work )?${PAST}`,
    '(?:(?:how much|what|how many years(?: of)?|which) (?:work )?experience (?:does|do|has|have) (?:s?he|they)(?: (?:have|got))?|(?:does|do|has) (?:s?he|they) (?:have|got)? ?(?:any )?(?:work )?experience)',
    `${THEIR_IN_BANGLA} (?:(?:ager|kajer|আগের|কাজের) )*${PAST_IN_BANGLA}(?: (?:ki|koto|kemon|koy|bochor(?:er)?|ase|ache|bolo|কী|কি|কত|কেমন|কয়|বছর(?:ের)?|আছে|বলো))*`,
    '(?:(?:s?he|sey|uni|o|সে|উনি|ও) )?(?:age|আগে) (?:(?:s?he|sey|uni|সে|উনি) )?(?:ki|kothay|kon company te|কী|কি|কোথায়) (?:(?:kaj|chakri|job|কাজ|চাকরি|জব) )?(?:kor[a-z]+|chh?il[a-z]+|কর[\\p{M}\\p{L}]+|ছিল[\\p{M}\\p{L}]*)',
  ].join('|')})[^\\p{L}\\p{N}]*$`,
)

const OF_THEIR_CV = writtenSo(
  '^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:',
  "(?:(?:where|how) (?:can|do|could) (?:i|we) (?:see|find|read|get|open) |(?:can|could) (?:i|you) (?:see|show me|send me|open) |(?:please )?(?:show|send|give|open)(?: me)? |where(?:['’]?s| is) |what(?:['’]?s| is) )?(?:his|her|their) (?:cv|resume|application|phone(?: number)?|number|e?-?mail|test (?:score|result))(?: please)?",
  `|${THEIR_IN_BANGLA} (?:cv|application|phone|number|e?mail|সিভি|আবেদন|ফোন|নম্বর|ইমেইল)(?: ?(?:ta|টা|number|নম্বর))*(?: (?:kothay|dekhao|dekhan|dao|den|koto|কোথায়|দেখাও|দেখান|দাও|দেন|কত))*`,
  ')[^\\p{L}\\p{N}]*$',
)

const OF_THEM = [
  [OF_THEIR_PAST, (name: string) => `What did the applicant ${name} do before?`],
  [OF_THEIR_CV, (name: string) => `Look up the applicant ${name}`],
] as const
