import type { Turn } from '../engine'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { lastUses } from './how-it-stands'
import { LINK, lastTold, pointsTold } from './points-told'

/** "Who am I interviewing tomorrow?", "what did she do before?": whom of those applicants that may be about, and no colleague. */
export function applicantsTold({ messages, skills }: Turn, { text, task }: Asked): string[] {
  if (task || !OF_THEIR_PAST.test(text.normalize('NFKC'))) return []
  const isOfApplicants = lastUses(messages).some(use =>
    slotsOf(skills.find(({ name }) => name === use.skill)).some(([, { names }]) =>
      names?.includes('candidates'),
    ),
  )
  // elsewhere than in a list, it is a page
  const lines = isOfApplicants ? pointsTold(lastTold(messages)) : []
  return [...new Set(lines.flatMap(line => Array.from(line.matchAll(APPLICANT), ([, name = '']) => name)))]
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
