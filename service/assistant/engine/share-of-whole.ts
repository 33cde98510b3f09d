import type { ReadCall } from '../../kernel/call'
import type { Figure } from '../../kernel/figure'
import { usesIn } from './after-answer/how-it-stands'
import { justLookedUp } from './after-answer/last-used'
import { isChangeFor } from './changes'
import { type Piece, type Said, type Turn, type Use, usedIn } from './engine'
import { asksAmount, figureTold } from './figure-told'
import { isSaidFor } from './learned'
import { HOW_MUCH } from './reading/held-together'
import { comparable, saysMuch, withoutCase, wordsOf } from './reading/read-words'
import { takesPlace, timesOf, toUse } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { textOf, whatIsAsked } from './several-figures'
import { type Asked, think } from './thinking'

type Answer = (turn: Turn) => Promise<Piece[]>

/**
 * "How much rent did we pay in January, what percent of all costs is that?", "production er beton mot beton er koto percent": what is asked
 * for is looked up as if it were all, and beside it the whole, of which only the share is told.
 */
export async function withShare(call: ReadCall, typed: Turn, answer: Answer): Promise<Piece[]> {
  const wholes = new Set(usesIn(typed.messages).flatMap(({ id, isWhole }) => (isWhole ? id : [])))
  const turn = { ...typed, messages: withoutThose(typed.messages, wholes) }
  const place = turn.messages.findLastIndex(({ who }) => who === 'person')
  const asked = turn.messages[place]
  const share = asked?.who === 'person' ? shareIn(asked.text) : undefined
  if (asked?.who !== 'person' || !share) return answer(turn)
  const saying = (text: string) => ({ ...turn, messages: turn.messages.with(place, { ...asked, text }) })
  const since = typed.messages.slice(1 + typed.messages.findLastIndex(({ who }) => who === 'person'))
  if (!since.length) return partAndWhole(call, turn, { asked, share, saying, answer })
  const toldOf = (messages: Said[], isWhole: boolean) =>
    messages.findLast(said => said.who === 'skill' && wholes.has(said.use) === isWhole)
  const whole = toldOf(since, true)
  const part = toldOf(share.part ? since : turn.messages.slice(0, place), false)
  const isSaidToLack = since.some(({ who, text }) => who === 'vexo' && text.startsWith(CANT_TELL))
  if (!whole && !isSaidToLack) return answer(turn)
  const pieces = share.part ? await answer(saying(share.part)) : []
  if (!whole || !part || usedIn(pieces).length) return pieces
  const about = share.part || whatIsAsked(turn.messages.slice(0, place)) || ''
  const figures = [
    figureTold(part, about),
    share.of ? figureTold(whole, share.of) : mainOf(whole, about),
  ] as const
  const told = shareTold(...figures, `${whole.text.includes('about **') ? 'about ' : ''}`, share)
  return [{ text: `${told ?? cantTell(share)}${pieces.length ? '\n\n' : ''}` }, ...pieces]
}

const mainOf = (whole: Said, about: string) =>
  (whole.who === 'skill' && whole.figures?.main) || figureTold(whole, about)

function shareTold(part: Figure | undefined, whole: Figure | undefined, about: string, { of }: Share) {
  const isPart = part && whole && part.unit === whole.unit && part.size >= 0 && part.size < whole.size
  const share = isPart && `${textOf(part)} is **${((100 * part.size) / whole.size).toFixed(1)}%** of `
  return isPart ? `${share}${of && `“${of}”, `}${about}${textOf(whole)}.` : undefined
}

const CANT_TELL = 'I can’t tell what part of '
const cantTell = ({ of }: Share) => `${CANT_TELL}${of ? `“${of}”` : 'the whole'} that is.`

/** Later on, nobody speaks of what was only looked up beside it. */
const withoutThose = (messages: Said[], wholes: Set<string>) =>
  messages.flatMap((said): Said[] => {
    if (said.who === 'skill') return wholes.has(said.use) ? [] : [said]
    if (said.who !== 'vexo' || !said.uses) return [said]
    const { uses, ...rest } = said
    const left = uses.filter(({ id }) => !wholes.has(id))
    return [{ ...rest, ...(left.length && { uses: left }) }]
  })

interface Asking {
  asked: Asked
  share: Share
  saying(text: string): Turn
  answer: Answer
}

async function partAndWhole(call: ReadCall, turn: Turn, asking: Asking): Promise<Piece[]> {
  const { asked, share, saying, answer } = asking
  const last = share.part ? undefined : justLookedUp(think(call, turn, asked))
  const whole = last || HOW_MUCH.test(share.part) ? [] : await answer(turn)
  if ((!share.part && !last) || usedIn(whole).some(tellsShare)) return whole
  // "nordic knit koto percent of our sales"
  const said = asksAmount(share.part) ? share.part : `how much ${share.of} ${share.part}`
  const pieces = last ? [] : await answer(saying(said))
  const [part, ...others] = last ? [toUse(last.skill, last.values)] : usedIn(pieces)
  const compares = turn.skills.some(({ comparedBy }) => comparedBy?.skill === part?.skill)
  if (!part || others.length || (compares && !share.of) || isChangeFor(call, turn)(part))
    return whole.length ? whole : answer(turn)
  const all = await wholeOf(call, turn, part, asking)
  return all
    ? [...pieces, { use: { ...all, isWhole: true } }]
    : [{ text: `${cantTell(share)}${pieces.length ? '\n\n' : ''}` }, ...pieces]
}

/** "How much of our costs is rent?" has a skill of its own. */
const tellsShare = ({ skill, values: { what, share } }: Use, _: number, { length }: Use[]) =>
  length === 1 && Boolean(share || (skill === 'money_share' && what && !IN_PERCENT.test(String(what))))

/** The same without what narrows it down, or what they call the whole at the same time */
async function wholeOf(call: ReadCall, turn: Turn, part: Use, { asked, share: { of }, answer }: Asking) {
  const skill = turn.skills.find(({ name }) => name === part.skill)
  const { index } = think(call, turn, asked)
  const isNarrowed = ([name]: [string, unknown]) => {
    const slot = skill?.takes[name]
    return slot && !slot.question && (takesPlace(slot) || slot.names || slot.such || slot.kind === 'person')
  }
  const values = Object.entries(part.values)
  const rest = values.filter(value => !isNarrowed(value))
  // nobody keeps a budget here, though it sounds like costs
  if (of && !asksAmount(of)) return undefined
  const isSame = wordsOf(of).every(word => !saysMuch(word) || isSaidFor(index, word, skill))
  if (rest.length < values.length && isSame) return { ...part, values: Object.fromEntries(rest) }
  const [time = ''] = timesOf(skill).flatMap(([name]) => part.values[name] ?? [])
  const text = `how much ${of} ${time}`.trim()
  // of one figure beside the main one, such as what is late of it
  if (!of) return part
  const [use, ...others] = of ? usedIn(await answer({ ...turn, messages: [{ ...asked, text }] })) : []
  return use && use.skill !== 'find' && !others.length && !isChangeFor(call, turn)(use) ? use : undefined
}

interface Share {
  /** what is asked for beside it; nothing where they only point at what was told */
  part: string
  /** what they call the whole */
  of: string
}

function shareIn(text: string): Share | undefined {
  const said = comparable(text)
  const found = SHARES.map(form => form.exec(said)).find(Boolean)
  if (!found) return undefined
  const part = `${said.slice(0, found.index)} ${said.slice(found.index + found[0].length)}`
    .replace(/[\s,;?।]+$/u, '')
    .trim()
  return { part: wordsOf(part).some(saysMuch) ? part : '', of: nameOf(found.groups?.of ?? '') }
}

/** "Mot khorocher", "mot sell er" */
const nameOf = (said: string) =>
  said
    .trim()
    .replace(/ (?:er|r|এর|র)$|(?<=^(?:mot|sh?ob|total) .*[a-z]{3})e?r$/iu, '')
    .replace(/[^ a-z]+$/iu, withoutCase)

const SHARE =
  '(?:per ?cent(?:age)?|%|pct|share|part|portion|parcent|p[ao]rsh?ent|sh?ot[ao]ngsh?o?|bh?ag|vag|[ao]ngsh?o|শতাংশ|পারসেন্ট|পার্সেন্ট|ভাগ|অংশ)'
const THAT = '(?:it|that|this|eta|seta|oita|ta|এটা|সেটা|ওটা)'
const SHARES = [
  // "what percent of all costs is that?", "as a share of everything owed", "is what % of our costs"
  `(?<!\\p{L})(?:(?:and|so|n) )?(?:(?:what|which|how many|how much|koto)(?:['’]?s| is| was)?(?: ${THAT})?(?: as)?|(?:is )?(?:as|in))(?: an?)? ${SHARE} of (?:(?:our|the|all|total) )*(?<of>[^,?]+?)(?= (?:is|was|in|for|last|this)(?!\\p{L})|[^\\p{L}]*$)(?: (?:is|was) ${THAT})?`,
  // "seta mot khorocher koto percent", "amader mot sell er koto bhag"
  `(?<![\\p{L}\\p{M}])(?:(?:and|ar|r|আর) )?(?:${THAT} )?(?:(?:amader|আমাদের) )?(?<of>(?:mot|total|sh?ob|মোট|সব) \\S+(?: \\S+)?) (?:koto|কত) ?${SHARE}(?: (?:jay|hoy|holo|যায়|হয়))?`,
  // "how much of what customers owe us is overdue, in percent?"
  ',? (?:in|as an?) (?:per ?cent(?:age)?|%)(?=[^\\p{L}]*$)',
].map(form => writtenSo(form))
const IN_PERCENT = writtenSo(SHARE)
