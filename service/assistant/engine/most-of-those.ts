/*
 * Answers two short follow-ups, which one is the biggest or smallest and how much it is in total,
 * out of the text that a skill told just before. Each function first matches the whole request
 * against a pattern, then checks that the last use was just before, then reads the taka amounts
 * off the lines of the latest skill message. `undefined` means that the question isn't answered
 * here; a string is the finished answer, with links reduced to their words.
 */
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { withOtherChoice } from './follow-up'
import { isJustBefore } from './how-it-stands'
import { AND_MORE, LINK, pointsTold } from './points-told'
import type { Thinking } from './thinking'

/** "What's the biggest one?" right after a list: the line with the highest amount, where each has one. */
export function mostOfThose(thinking: Thinking): string | undefined {
  const { turn, last, request } = thinking
  // Bangla letters such as ড় can be typed as one code point or as two. The patterns below go
  // through the same NFKC, and without it on both sides equal words would not match.
  const asked = request.text.normalize('NFKC')
  if (!WHICH_OF_THOSE.test(asked)) return undefined
  if (!last) return OF_WHAT
  if (!isJustBefore(turn, last)) return undefined
  const told = turn.messages.findLast(({ who }) => who === 'skill')?.text ?? ''
  const points = pointsTold(told)
  const listed = points.filter(line => !AND_MORE.test(line))
  const [only] = points
  if (points.length === 1 && only && AMOUNT.test(only))
    return `There is only one on that list: ${only.replaceAll(LINK, '$1')}`
  if (listed.length < 2) return undefined
  // "Who earns most", "and least": of a list that goes on, its own skill knows the other end
  if (listed.length < points.length && withOtherChoice(thinking).length) return undefined
  // A line without an amount drops out, so a shorter result shows that not all can be compared. Of
  // several amounts in a line the first one counts.
  const amounts = listed.flatMap(line => {
    const [, amount] = AMOUNT.exec(line) ?? []
    return amount ? { line, amount: Number(amount.replaceAll(',', '')) } : []
  })
  // "who has most?" may be about hours or days, which are ranked elsewhere
  if (amounts.length < listed.length)
    return HOW_MANY.test(asked)
      ? undefined
      : 'There is no amount with each of those, so I can’t tell which is the biggest or the smallest.'
  // The sign turns the sort around, so the answer is first either way. With 500 and 900, “biggest”
  // gives -1 and puts 900 first, “smallest” gives 1 and puts 500 first. Equal amounts keep the
  // order of the list, and just the earlier one is named.
  const up = LEAST.test(asked) ? 1 : -1
  const [first] = amounts.sort((one, other) => up * (one.amount - other.amount))
  const isAll = listed.length === points.length
  return `${isAll ? 'Of those' : 'Of those that I listed'}, it is ${first?.line.replaceAll(LINK, '$1')}`
}

const OF_WHAT =
  'I’m not sure which things to compare. Say it with them, such as “Which project is the biggest?”'

/** "Total how much is that?": what the answer before began with, or the sum of its lines. */
export function totalOfThose({ turn, last, request }: Thinking): string | undefined {
  if (!TOTAL.test(request.text.normalize('NFKC')) || !last || !isJustBefore(turn, last)) return undefined
  const told = turn.messages.findLast(({ who }) => who === 'skill')?.text ?? ''
  const [before = ''] = told.split(/^- /m)
  // An amount told ahead of the list goes before any sum, since the lines may be just a part of
  // it, such as what is late.
  const head = before.split('\n').find(line => AMOUNT.test(line))
  if (head) return head.replaceAll(LINK, '$1').replace(/:$/, '.')
  const points = pointsTold(told)
  const amounts = points.map(line => Array.from(line.matchAll(AMOUNTS), ([, amount = '']) => amount))
  // with two amounts in a line, or more lines elsewhere, nobody knows what to add up
  if (points.length < 2 || amounts.some(({ length }) => length !== 1)) return undefined
  // Added up in whole hundredths, so that fractions leave no rounding errors: 1,80,000.50 and
  // 27,640 become 18000050 + 2764000 = 20764050.
  const total = amounts
    .flat()
    .reduce((sum, amount) => sum + Math.round(Number(amount.replaceAll(',', '')) * 100), 0)
  return `Together, those are **${formatMoney(poisha(total))}**.`
}

const SIZE = 'biggest|largest|highest|most (?:valuable|expensive)|smallest|lowest|cheapest'
const SIZE_IN_BANGLA = '(?:sh?obch[ea]y?e|সবচেয়ে) (?:boro|beshi|besi|chh?oto|kom|বড়|বেশি|ছোট|কম)'
const WHICH_IN_BANGLA = '(?:kon ?ta|ke|kar(?: ka(?:ch?h?|s)e)?|কোন ?টা|কে|কার(?: কাছে)?)'
const WHICH_OF_THOSE = new RegExp(
  `^(?:(?:and|so|ok|ar|আর) )?(?:${[
    `(?:what|which|who)(?: one)?(?:['’]?s| is| are| was)? (?:the )?(?:${SIZE})(?: one)?(?: of (?:them|those|these))?`,
    `(?:the )?(?:${SIZE}|most|least)(?: one)?`,
    SIZE_IN_BANGLA,
    `${WHICH_IN_BANGLA} ${SIZE_IN_BANGLA}`,
    `${SIZE_IN_BANGLA} ${WHICH_IN_BANGLA}`,
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
/**
 * Looks anywhere in the text, even inside words, so it is of use only after `WHICH_OF_THOSE` has
 * matched the whole request.
 */
const LEAST = new RegExp('smallest|lowest|cheapest|least|chh?oto|kom|ছোট|কম'.normalize('NFKC'), 'i')
const HOW_MANY = new RegExp('highest|lowest|besh?i|kom|বেশি|কম'.normalize('NFKC'), 'i')
const TOTAL = new RegExp(
  `^(?:(?:and|so|ok|ar|আর) )?(?:${[
    "(?:(?:what(?:['’]?s| is| are)?|how much(?: is)?) )?(?:the |in )?(?:total|altogether)(?: (?:amount|how much))?(?: is (?:that|it|this|there))?",
    'how much (?:is (?:that|it|this|there|all of (?:that|it))|are (?:they|those))(?: (?:in total|in all|altogether|all together|together))?',
    '(?:(?:eta|ota|এটা|ওটা) )?(?:total|mot|sh?ob mil[ie]+ye?|মোট|টোটাল|সব মিলিয়ে) (?:koto(?: taka)?|কত(?: টাকা)?)(?: (?:hoy|holo|hoise|হয়|হলো))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
/**
 * Has no `g` flag, as `test` and `exec` would then go on from where the last match ended, and miss
 * amounts in the next line. `matchAll` demands the flag, hence the second pattern.
 */
const AMOUNT = /৳\s?(\d[\d,]*(?:\.\d+)?)/
const AMOUNTS = new RegExp(AMOUNT, 'g')
