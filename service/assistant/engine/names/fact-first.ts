import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { peopleNamed } from './people-named'

/**
 * "Monir joined in July, does he get the Eid bonus?", "Monir July te join korse, se ki bonus pabe?": the question is about him, and the day
 * before it says only when that was.
 */
export const withoutFactFirst = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => {
    const text = comparable(said.text).trim()
    const { who = '', asks = '', rest = '' } = (FACT_FIRST.exec(text) ?? IN_BANGLA.exec(text))?.groups ?? {}
    return said.who === 'person' && who && peopleNamed(call, who).people.length === 1
      ? { ...said, text: `${asks} ${who} ${rest}`.trim() }
      : said
  }),
})

const FACT_FIRST =
  /^(?<who>\p{L}+(?: \p{L}+)??) (?:(?:only|just|has) )?(?:joined|started|left|resigned|retired)(?!\p{L})[^,;?]{0,60}[,;] (?:(?:and|so) )?(?<asks>(?:how much |when |what )?(?:does|did|will|is|has|can|should)) s?he (?<rest>[^?]{3,80}\?*)$/iu
const IN_BANGLA = writtenSo(
  '^(?<who>[\\p{L}\\p{M}]+) [^,;?।]{0,40}(?:join|jog|chole|chh?ere|যোগ|জয়েন|চলে|ছেড়ে)(?![\\p{L}\\p{M}])[^,;?।]{0,25}[,;।] (?:se|she|uni|সে|উনি) (?<rest>[^?]{3,80}\\?*)$',
)
