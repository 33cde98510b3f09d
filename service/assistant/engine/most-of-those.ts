import { isJustBefore } from './follow-up'
import type { Thinking } from './thinking'

/** "What's the biggest one?" right after a list: the line with the highest amount, where each has one. */
export function mostOfThose({ turn, last, request }: Thinking): string | undefined {
  const asked = WHICH_OF_THOSE.exec(request.text.normalize('NFKC'))
  if (!asked || !last || !isJustBefore(turn, last)) return undefined
  const told = turn.messages.findLast(({ who }) => who === 'skill')?.text ?? ''
  const points = told.split('\n').flatMap(line => (line.startsWith('- ') ? line.slice(2) : []))
  const listed = points.filter(line => !AND_MORE.test(line))
  if (listed.length < 2) return undefined
  const amounts = listed.flatMap(line => {
    const [, amount] = AMOUNT.exec(line) ?? []
    return amount ? { line, amount: Number(amount.replaceAll(',', '')) } : []
  })
  if (amounts.length < listed.length)
    return 'There is no amount with each of those, so I can’t tell which is the biggest or the smallest.'
  const [first] = amounts.sort((one, other) => (one.amount - other.amount) * (asked[1] || asked[2] ? 1 : -1))
  const isAll = listed.length === points.length
  return `${isAll ? 'Of those' : 'Of those that I listed'}, it is ${first?.line.replaceAll(LINK, '$1')}`
}

const MOST = 'biggest|largest|highest|most (?:valuable|expensive)'
const LEAST = 'smallest|lowest|cheapest'
const [BORO, CHOTO] = ['boro|beshi|বড়|বেশি', 'chh?oto|kom|ছোট|কম']
const WHICH_OF_THOSE = new RegExp(
  `^(?:(?:and|so|ok) )?(?:(?:what|which|who)(?: one)?(?:['’]?s| is| are| was)? (?:the )?(?:${MOST}|(${LEAST}))(?: one)?(?: of (?:them|those|these))?|(?:(?:eder|egulor|এদের|এগুলোর) (?:moddhe|মধ্যে) )?(?:kon ?ta|কোন ?টা) (?:sh?obch[ea]y?e|সবচেয়ে) (?:${BORO}|(${CHOTO})))[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
const AMOUNT = /৳\s?(\d[\d,]*(?:\.\d+)?)/
const AND_MORE = /^and [\d,]+ more /
const LINK = /\[([^\]]+)\]\([^)]*\)/g
