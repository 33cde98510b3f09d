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
 * or the only request of somebody.
 */
export function withItemOfList(text: string, { messages }: Turn) {
  const place = placeNamed(text)
  if (!place) return text
  const asked = messages.findLastIndex(({ who }) => who === 'person')
  const told = messages.slice(0, asked).findLast(({ who }) => who === 'skill')?.text
  const list = told?.match(POINTS) ?? []
  const point = list.at(place.at) ?? ''
  const key = KEY_FIRST.exec(point)?.[1]
  const asker = ASKER_FIRST.exec(point)?.[1]
  const isOnly = list.filter(one => ASKER_FIRST.exec(one)?.[1] === asker).length === 1
  return text.replace(place.said, key ?? (asker && isOnly ? `${asker}'s request` : place.said))
}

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

const ASKER_FIRST = /^- \[([^\]]+?) asks for /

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
