import { LEAVES_OUT, LEFT_OUT_IN_BANGLA } from '../../../kernel/left-out'
import type { Piece } from '../engine'
import { cantLeave } from '../left-out'
import { stemsIn } from '../reading/choices'
import { asks, comparable, saysLittle } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { lastUses } from './how-it-stands'
import { lookedUp } from './last-used'
import { LINK, lastTold } from './points-told'

/**
 * "What did we earn this month?", "is that after salaries?" asks what the figure holds, and not how the salaries stand: what was said of
 * them there, or that nothing was.
 */
export async function withOrWithout(thinking: Thinking, usesFor: UsesFor): Promise<Piece | undefined> {
  const { turn, request, index, asIf } = thinking
  const last = lookedUp(thinking)
  const { messages } = turn
  const since = messages.slice(messages.findLastIndex(({ who }) => who === 'skill') + 1)
  // one after the other may be asked for
  if (!since.every(({ who, text }) => who !== 'person' || whatIn(text))) return undefined
  const what = whatIn(request.text)
  const words = what ? asIf(what).request.words.filter(word => !saysLittle(word) && !asks(word)) : []
  if (!last || !words.length || request.days.length || request.people.length) return undefined
  const answers = lastUses(messages).flatMap(
    ({ id }) => messages.findLast(one => one.who === 'skill' && one.use === id)?.text ?? [],
  )
  const told = lastTold(messages)
  const lines = told.split('\n').map(line => line.replaceAll(LINK, '$1'))
  const isNamed = (line: string) => {
    const stems = new Set(stemsIn(line).split(' '))
    return (
      words.every(word => [word.stem, ...index.meant(word)].some(stem => stems.has(stem))) ||
      (PAY.test(what) && PAID.test(line))
    )
  }
  const place = lines.findIndex(isNamed)
  const next = lines[place + 1] ?? ''
  // "without Shapla?" isn't told by the line that has Shapla in it
  const isOut = EXCLUDES.test(request.text) && !TELLS_EITHER.test(`${lines[place]} ${next}`)
  if (place >= 0 && !isOut) {
    const line = lines[place] ?? ''
    // "2 invoices, with VAT:" is nothing without them
    const points = line.endsWith(':') ? lines.slice(place + 1).filter(one => one.startsWith('- ')) : []
    // "How much do Imran and Nadia earn together?", "without tax": what is said of both
    const ofOthers = answers.slice(0, -1).flatMap(answer => {
      const said = answer.split('\n').map(one => one.replaceAll(LINK, '$1'))
      return said.find(isNamed) ?? []
    })
    const text = [...ofOthers, line, ...points, ...(GOES_ON_WITHOUT.test(next) ? [next] : [])].join('\n')
    // "without house rent", where it is a part of what was told
    const isWished = WISHED_OUT.test(comparable(request.text).trim())
    const lacks = [...`${line} ${next}`.matchAll(LACKS)].some(
      ([, named = '']) => /^(?:them|it)\b/i.test(named) || isNamed(named),
    )
    return {
      text: isWished && !lacks ? `${cantLeave(what.trim())}\n\n${text}` : text,
    }
  }
  const { uses } = await usesFor(thinking)
  const isNear = uses.some(use => use.skill === last.skill.name)
  // "How much rent did we pay?", "with electricity?": both
  const { what: cost } = last.values
  if (isNear && cost && last.skill.comparedBy?.about === 'costs' && TOGETHER.test(request.text))
    return { use: toUse(last.skill, { ...last.values, what: `${cost} and ${what.trim()}` }) }
  return isNear ? undefined : { text: `My last answer doesn’t say how that is with “${what.trim()}”.` }
}

const whatIn = (text: string) =>
  WAYS.map(way => way.exec(comparable(text).trim())?.groups?.what).find(Boolean) ?? ''

/** "Maternity leave is up to 120 days, paid", "eta ki beton shoho?" */
const PAY = writtenSo('^(?:pay|salary|wages|b[ei]tan|b[ei]ton|বেতন)$')
const PAID = /(?<!\p{L})(?:un)?paid(?!\p{L})/iu

const TOGETHER = writtenSo(
  '^(?:(?:and|but|so) )?(?:with|including) |(?<![\\p{L}\\p{M}])(?:sh?oho|সহ)(?![\\p{L}\\p{M}])',
)
const EXCLUDES = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:without|${LEAVES_OUT}|${LEFT_OUT_IN_BANGLA})(?![\\p{L}\\p{M}])`,
)
const TELLS_EITHER = /\b(?:with(?:out)?|after|before|once|exclud\w+|includ\w+|counted)\b/i
const WISHED_OUT = writtenSo(
  `^(?:(?:and|but|so|ar|আর) )?(?:(?:without|${LEAVES_OUT}) |[\\p{L}\\p{M} ]{2,30} ${LEFT_OUT_IN_BANGLA}[^\\p{L}\\p{M}]*$)`,
)
/** What a line says that its figure doesn't hold */
const LACKS = /\b(?:without|before|excluding|not counting) ((?:[\p{L}\p{M}]+ ?){1,3})/giu
const GOES_ON_WITHOUT = /^Without (?:them|it)\b/
const THAT = '(?:it|this|that|these|those|they)'
const WAYS = [
  `^(?:(?:and|but|so) )?(?:(?:is|are|was|were|does|did) ${THAT} (?:(?:already|still|all) )?)?(?:after|before|with(?:out)?|includ(?:e|es|ing|ed in)|exclud(?:e|es|ing)|count(?:s|ing)?|net of) (?:the |our |my |any )?(?<what>[\\p{L}\\p{M} ]{2,30}?)(?: (?:in|too|as well|or not|already))?[^\\p{L}\\p{N}]*$`,
  `^(?:(?:ar|আর) )?(?:(?:eta|ota|oita|এটা|ওটা) )?(?:(?:ki|কি) )?(?<what>[\\p{L}\\p{M}]{2,20})(?: |(?<=[\\u0980-\\u09ff]))(?:er |এর )?(?:bad(?:e| diye)?|sh?oho|sh?ah|dhore|chh?ara|por(?:e|er)?|age(?:r)?|বাদ(?:ে| দিয়ে)?|সহ|ধরে|ছাড়া|পরে|আগে)(?: (?:ki|naki|na|কি|নাকি|না))?[^\\p{L}\\p{N}]*$`,
].map(way => writtenSo(way))
