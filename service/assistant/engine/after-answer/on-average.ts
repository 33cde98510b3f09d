/*
 * Answers a bare “on average” from what was looked up before it. Several look-ups in a row give a
 * mean, worked out here from the figures already told; a single one is turned into a use of the
 * skill that its byMonth names. What can't be averaged gets one fixed sentence, and undefined
 * means that the request isn't handled here.
 */
import { monthEnd, monthStart } from '../../../../model/dates'
import { joinNames } from '../../../../model/names'
import { sumOf } from '../../../../model/numbers'
import { TAKA } from '../../../kernel/figure'
import { timeOf } from '../days/time-before'
import type { Piece, Use } from '../engine'
import { figureTold } from '../figure-told'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import { nameOf, slotApart, textOf, whatIsAsked } from '../several-figures'
import type { Thinking } from '../thinking'
import { askedInTurn } from './each-asked'
import { justLookedUp, lookedUp } from './last-used'
import { linesPicked } from './points-told'

/**
 * "Sales in December?", "and in November?", "on average": of both. After one month it is that of every month, and where some were left
 * out since, it says that it can't tell.
 */
export function onAverage(thinking: Thinking): Piece | undefined {
  const { turn, request } = thinking
  const last = ON_AVERAGE.test(request.text) ? lookedUp(thinking) : undefined
  if (!last?.skill.byMonth) return undefined
  if (linesPicked(turn.messages.slice(0, -1)).length) return { text: CANT_TELL }
  // The check for picked lines stands before this one, so it gets its sentence whether or not the
  // look-up was just made.
  if (!justLookedUp(thinking)) return undefined
  const each = askedInTurn(thinking)
  if (each.length > 1) return { text: meanOf(thinking, each) ?? CANT_TELL }
  // byMonth may give nothing, or name a skill that this turn doesn't have: both end in CANT_TELL.
  const next = last.skill.byMonth(last.values)
  const skill = turn.skills.find(({ name }) => name === next?.skill)
  return next && skill ? { use: toUse(skill, next.values) } : { text: CANT_TELL }
}

/** Of whole months alone, as a week would count as much as one of them */
function meanOf({ call, turn: { messages, skills } }: Thinking, each: Use[]) {
  const slot = slotApart(each)
  const asked = whatIsAsked(messages.slice(0, -1))
  const isOfMonths = each.every(use => {
    // Without a period from is '', which fails at once. 1 to 31 March passes; 1 to 15 March
    // doesn't, nor does 1 March to 30 April, as the end has to be that of the month it starts in.
    const { from = '', to } = timeOf(call, skills, use) ?? {}
    return from && from === monthStart(from) && to === monthEnd(from)
  })
  const told = each.map(
    ({ id }) => messages.find(one => one.who === 'skill' && one.use === id) ?? { text: '' },
  )
  const figures = told.flatMap(one => (asked && figureTold(one, asked)) || [])
  if (!slot || !isOfMonths || figures.length < each.length || figures.some(({ unit }) => unit !== TAKA))
    return undefined
  // Rounded to a whole number: 100 and 201 make 301 / 2 = 150.5, told as 151.
  const size = Math.round(sumOf(figures, one => one.size) / each.length)
  // One month that was told as “about” is enough to make the mean an “about” too.
  const about = told.some(({ text }) => /\babout \*\*/.test(text)) ? 'about ' : ''
  const months = joinNames(each.map(use => nameOf(call, skills, slot, use)))
  return `${months} on average: ${about}**${textOf({ size, unit: TAKA })}**`
}

const CANT_TELL =
  'I can’t work that out from what I told you. Ask me in a whole sentence, such as “average sales per month”.'

const ON_AVERAGE = writtenSo(
  "^(?:(?:and|so|ar|আর) )?(?:(?:(?:what(?:[’']s| is) )?(?:on |in |the )?(?:average|avg)(?: of (?:both|those|them|these|the two))?|gore?|গড়ে?)(?: (?:koto|কত)(?: (?:taka|টাকা))?)?)[^\\p{L}\\p{M}\\p{N}]*$",
)
