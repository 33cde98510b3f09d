import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { peopleNamed } from './people-named'

/**
 * "Monir joined in July, does he get the Eid bonus?", "Monir July te join korse, se ki bonus pabe?": the question is about him, and the day
 * before it says only when that was. "Jahanara ke phone korsi, bollo oshustho. Ajker jonno sick leave likhe den": how they know it is no call to log.
 */
export const withoutFactFirst = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => {
    const text = comparable(said.text).trim()
    const { who = '', asks = '', rest = '' } = (FACT_FIRST.exec(text) ?? IN_BANGLA.exec(text))?.groups ?? {}
    const {
      whom = '',
      ill = '',
      wish = '',
    } = (CALLED.exec(text) ?? CALLED_IN_BANGLA.exec(text))?.groups ?? {}
    const away = (AWAY_THEN.exec(text) ?? AWAY_THEN_IN_BANGLA.exec(text))?.groups ?? {}
    const isOne = (name: string) => name && peopleNamed(call, name).people.length === 1
    if (said.who !== 'person') return said
    if (away.off && isOne(away.off))
      return { ...said, text: `${away.asks} ${(away.day ?? '').replace(ON_DAY, 'on $&')}${away.later ?? ''}` }
    if (isOne(who)) return { ...said, text: `${asks} ${who} ${rest}`.trim() }
    return isOne(whom)
      ? { ...said, text: `${whom} ${ill.replace(FEVER, 'অসুস্থ').replace(/^jw?or$/i, 'oshustho')}, ${wish}` }
      : said
  }),
})

const FACT_FIRST =
  /^(?<who>\p{L}+(?: \p{L}+)??) (?:(?:only|just|has) )?(?:joined|started|left|resigned|retired)(?!\p{L})[^,;?]{0,60}[,;] (?:(?:and|so) )?(?<asks>(?:how much |when |what )?(?:does|did|will|is|has|can|should)) s?he (?<rest>[^?]{3,80}\?*)$/iu
const IN_BANGLA = writtenSo(
  '^(?<who>[\\p{L}\\p{M}]+) [^,;?।]{0,40}(?:join|jog|chole|chh?ere|যোগ|জয়েন|চলে|ছেড়ে)(?![\\p{L}\\p{M}])[^,;?।]{0,25}[,;।] (?:se|she|uni|সে|উনি) (?<rest>[^?]{3,80}\\?*)$',
)
/** "Moriom wants Thursday off next week for a wedding, is anyone else away that day?": who is, on that day */
const AWAY_THEN =
  /^(?<off>\p{L}+(?: \p{L}+)??) (?:wants|needs|asks for|asked for|is asking for|would like) (?<day>[^,;?]{3,40}?) off(?<later> (?:next|this) week| tomorrow)?(?: (?:for|because|as) [^,;?]{3,80})?[,;] (?:so )?(?<asks>(?:is any(?:body|one)|who(?:['’]s| is)?) (?:else )?(?:is )?(?:away|off|on leave|absent))(?: (?:then|(?:on )?(?:that|the same) day|too|as well))*[^\p{L}]*$/iu
/** "Monday", "the 8th": those read with an “on” before them. */
const ON_DAY = /^(?:(?!to|yester)\p{L}+day|the \d+(?:st|nd|rd|th))$/iu
const AWAY_THEN_IN_BANGLA = writtenSo(
  '^(?<off>[\\p{L}\\p{M}]+)(?: (?:apa|bhai|আপা|ভাই))? (?<day>[^,;?।]{3,30}?) (?:ek ?din )?(?:chh?uti|off|ছুটি) (?:cha(?:y|cch?he|se|ise|ich?he)|lagbe|চায়|চাচ্ছে|চাইছে|চেয়েছে|লাগবে)[,;।] ',
  '(?:(?:(?:o[iy]|sh?e[iy]?) ?din|(?:ওই|ঐ|সেই?) ?দিন) )?(?<asks>(?:(?:ar|আর) )?(?:keu|ke(?: ke)?|kara|কেউ|কে(?: কে)?|কারা) [^,;?।]{0,20}(?:chh?uti|(?:thakbe|ash?be) na|ছুটি|(?:থাকবে|আসবে) না)[^,;?।]{0,20})[^\\p{L}\\p{M}]*$',
)
const FEVER = writtenSo('^জ্বর$')
const CALLED =
  /^(?:i )?(?:(?:just|have) )*(?:called|phoned|rang|spoke (?:to|with)|talked (?:to|with)) (?<whom>\p{L}+(?: \p{L}+)?)[,.;] (?:and )?s?he(?:['’]s)? (?<ill>(?:(?:is|has) )?(?:sick|ill|unwell|(?:a )?fever))[,.;] (?:so )?(?<wish>\S.+)$/iu
const CALLED_IN_BANGLA = writtenSo(
  '^(?<whom>[\\p{L}\\p{M}]+?)(?: (?:apa|bhai|আপা|ভাই))? ?(?:ke|re|er shathe|er sathe|কে|রে|র সাথে|ের সাথে)? (?:phone|call|kotha|ফোন|কল|কথা) (?:kor|d|ho|কর|দ|হ)[\\p{L}\\p{M}]+[,.;।] ',
  '(?:(?:bollo|bolse|bolche|or|o|se|বললো?|বলছে|বলেছে|ওর|ও|সে) )*(?<ill>(?:oshustho|asustho|jor|jwor|sick|অসুস্থ|জ্বর))(?: (?:ase|ache|আছে))?[,.;।] (?<wish>\\S.+)$',
)
