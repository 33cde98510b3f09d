import { wordOf } from '../../../kernel/skill'
import type { Thinking } from '../thinking'

/** "How many hours of overtime did I do?", "এর জন্য কত টাকা পাব", "oitar taka kobe pabo": the pay for that, and not the whole salary. */
export function withPayForIt(thinking: Thinking): Thinking {
  const { turn, request, asIf } = thinking
  const isWhen = PAID_WHEN.test(request.text)
  const isPlain = HOW_MUCH_IS_IT.test(request.text)
  if (!isWhen && !isPlain && !PAY_FOR_IT.test(request.text)) return thinking
  const before = turn.messages
    .slice(0, -1)
    .findLast(
      ({ who, text }) =>
        who === 'person' &&
        ![PAY_FOR_IT, PAID_WHEN, HOW_MUCH_IS_IT].some(asks => asks.test(text.normalize('NFKC'))),
    )
  const asked = before?.text.normalize('NFKC') ?? ''
  // what that of others comes to is no question about one's own pay
  const extra = isPlain && !OWN.test(asked) ? undefined : PAID_BESIDES.exec(asked)?.[0]
  return extra ? asIf(`${extra} er ${isWhen ? 'taka kobe pabo' : 'jonno koto taka pabo'}`) : thinking
}

const PAID_BESIDES = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:over ?time|ot|night (?:shift|bill)|attendance bonus|(?:eid|festival) bonus|ওভার ?টাইম|হাজিরা বোনাস|(?:ঈদ|উৎসব) বোনাস)'.normalize(
    'NFKC',
  ),
  'iu',
)

const FOR_IT = '(?:(?:e|o|ta|she|[oe]ta|[oe]i?ta|sheta)r|এর|ওর|তার|(?:সে|[এও]ই?)টার) (?:jonn?[oe]|জন্যে?)'
const HOW_MUCH = '(?:(?:taka|tk|টাকা) )?(?:koto|কত)(?: ?(?:taka|tk|টাকা))?'
const I_GET = '(?:ami |আমি )?(?:pa|পা)[\\p{L}\\p{M}]*'
const PAY_FOR_IT = new RegExp(
  `^(?:(?:and|so|ar|আর|তো) )?(?:${[
    "(?:how much|what)(?: money| taka)? (?:(?:will|do|would|can|did|should) i|i will|i['’]?ll|am i going to) (?:get|be paid|earn|receive)(?: paid)? (?:for|from) (?:it|that|this|those|them|these)",
    `${FOR_IT} (?:ami |আমি )?${HOW_MUCH} ${I_GET}`,
    `(?:ami |আমি )?${HOW_MUCH} ${I_GET} ${FOR_IT}`,
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

const MONEY = '(?:taka|tk|টাকা)'
const OWN = new RegExp(wordOf('i|my|mine|ami|amar|আমি|আমার'), 'iu')
/** "টাকা কত হবে", "how much money is that?", and "টাকা কত পাবো" or "how much will I get?", which name nothing else that is paid */
const HOW_MUCH_IS_IT = new RegExp(
  `^(?:(?:and|so|ar|tahole|আর|তো|তাহলে) )?(?:${[
    'how much(?: money| taka)? (?:(?:is|will) (?:it|that|this)(?: be)?|(?:does|will) (?:it|that|this) (?:come|make|add up)(?: to)?)(?: in (?:money|taka))?',
    `(?:(?:e|o|[oe]i?ta|sheta)r |(?:[এও]|(?:সে|[এও]ই?) ?টা)র )?(?:${MONEY} ?(?:ta |টা )?(?:koto|কত)|(?:koto|কত) ${MONEY})(?: (?:hob[ae]|hoi?be|hoy|হবে|হইবে|হয়))?`,
    "how much(?: money| taka)? (?:(?:will|do|would) i|i will|i['’]?ll|am i going to) (?:get|be paid|earn|receive)(?: paid)?",
    `(?:ami |আমি )?${HOW_MUCH} ${I_GET}`,
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

const PAID_WHEN = new RegExp(
  `^(?:(?:and|so|ar|আর|তো) )?(?:${[
    'when (?:do|will|can|am) i (?:going to )?(?:get )?(?:the )?(?:money|paid) for (?:it|that|this|those|them)',
    `(?:[oe]i? ?tar|(?:সে|[এও]ই?) ?টার) (?:taka|টাকা)(?: ?ta|টা)? (?:ami |আমি )?(?:kobe|কবে) ${I_GET}`,
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
