import type { ReadCall } from '../../kernel/call'
import type { Turn } from './engine'
import type { Thing } from './read-request'

/** "PRO-9" names one record beyond doubt, whatever else a sentence says. */
export function thingWithCode(call: ReadCall, text: string): Thing | undefined {
  const [typed, code = ''] = CODES.exec(text) ?? []
  if (!typed) return undefined
  const sources = call.modules.list.flatMap(({ search = [] }) => search)
  const source = sources.find(({ withCode }) => withCode?.(call, code))
  return source && { kind: source.key, text: typed, typed }
}

const CODE = '[a-z][a-z\\d]*-\\d{1,9}'
/** Of "PRO-9 and PRO-10" none is left out. */
const CODES = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}-])(${CODE})(?:(?:\\s*[,&]\\s*|\\s+(?:and|ar|আর|ও|এবং)\\s+)${CODE})*(?![\\p{N}-])`,
  'iu',
)

/**
 * "Mark the first one as done", "prothom ta approve koro": what stands there in the list that was just told, if that is an item
 * or the only request of somebody. "Approve it" is about the only one there, or about whom they just `spokeOf`.
 */
export function withItemOfList(text: string, { messages }: Turn, spokeOf?: string) {
  const asked = messages.findLastIndex(({ who }) => who === 'person')
  const told = messages.slice(0, asked).findLast(({ who }) => who === 'skill')?.text
  const list = told?.match(POINTS) ?? []
  const decides = DECIDES_IT.map(pattern => pattern.exec(text)?.groups).find(Boolean)
  if (decides) {
    const whose = (list.length === 1 && requestIn(list[0])) || (spokeOf && `${spokeOf}'s request`)
    return `${decides.no ? 'reject' : 'approve'} ${whose || 'it'}`
  }
  const place = placeNamed(text)
  if (!place) return text
  const point = list.at(place.at) ?? ''
  const asker = ASKER_FIRST.exec(point)?.[1]
  const isOnly = list.filter(one => ASKER_FIRST.exec(one)?.[1] === asker).length === 1
  const request = isOnly ? requestIn(point) : asker && 'it'
  return text.replace(place.said, KEY_FIRST.exec(point)?.[1] ?? request ?? place.said)
}

/** "Sumi's leave", of "- [Sumi asks for sick leave, Mon 11 Jan]" */
function requestIn(point = '') {
  const [, asker, what = ''] = ASKER_FIRST.exec(point) ?? []
  return asker && `${asker}'s ${/^asks for [^,]*\bleave\b/i.test(what) ? 'leave' : 'request'}`
}

const DECIDES_IT = [
  '^(?:(?:yes|ok|okay|then|and|so|please|pls)[\\s,]+)*(?:approve|accept|(?<no>reject|decline)) (?:it|that|this|(?:the|that|this) (?:one|request))(?: (?:please|pls|now|too|for me))*[\\s.!]*$',
  '^(?:(?:eta|ota|seta|oita|এটা|ওটা|সেটা) )?(?:approve|onumodon|monjur|অনুমোদন|অ্যাপ্রুভ|মঞ্জুর|(?<no>reject|namonjur|রিজেক্ট|নামঞ্জুর)) (?:kor|কর)\\S*(?: (?:d|দ)\\S+)?[\\s.!।]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** Where in a list somebody points: no record is called so. */
export function placeNamed(text: string) {
  // what is to be written down may say anything
  const [wish = ''] = text.split(/:\s/)
  for (const [at, pattern] of PLACES) {
    const [said] = pattern.exec(wish) ?? []
    if (said) return { said, at }
  }
  return undefined
}

const POINTS = /^- .*/gm
const KEY_FIRST = new RegExp(`^- \\[(${CODE}) `, 'i')

/** "[Sumi asks for sick leave]", "[Imran proposes promoting Rakib]", "[Sajid's check-ins want a look]" */
const ASKER_FIRST = /^- \[([^\]]+?)(?:'s check-ins| (?=(?:asks|proposes|wants|sent) ))([^\]]*)/

const PLACES = (
  [
    [0, 'first|1st|prothom|প্রথম'],
    [1, 'second|2nd|ditiyo|দ্বিতীয়'],
    [2, 'third|3rd|tritiyo|তৃতীয়'],
    [-1, 'last|sh?esh(?:er)?|শেষ(?:ের)?'],
  ] as const
).map(
  ([at, names]) =>
    [
      at,
      new RegExp(
        `(?<![\\p{L}\\p{M}])(?:(?:the )?(?:${names}) (?:one|item|task)|the (?:${names})(?= (?:as|to|until|by)\\s|[\\s.!?]*$)|(?:${names}) ?(?:ta|ti|টা|টি)(?:ke|কে)?)(?![\\p{L}\\p{M}])`.normalize(
          'NFKC',
        ),
        'iu',
      ),
    ] as const,
)
