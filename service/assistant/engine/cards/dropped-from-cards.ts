import { plural } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { isDone, isJustBefore, isOpen, isWaiting, lastUses, usesIn } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Piece, Turn, Use, WaitingCard } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable, wordsOf } from '../reading/read-words'
import { tellsToChange } from '../reading/wishes'
import { begunWith } from './begun-with'
import { UNDO } from './corrections'
import { type Named, namedOnCards, namesSomebody } from './named-on-cards'
import { OOPS, rightIn } from './what-is-right'

/**
 * "No, not Hasina's", "don't tell her that", "hasina bade": of what waits for a yes, the cards that name it go, and all others stay.
 * A card that can't do without it goes as a whole, so that the next yes does nothing that was ruled out.
 */
export function droppedFromCards(call: ReadCall, turn: Turn, typed: string): Piece[] {
  const text = comparable(typed).trim()
  if (!turn.cards?.length) return takenBackFor(call, turn, nameIn(FORMS, text))
  const only = ONLY.exec(text)?.groups
  if (only) return onlyForOne(call, turn, only.name ?? only.named ?? '')
  const called = nameIn(CALLED, text)
  if (called && isOnCards(call, turn, called)) return withoutOnCards(call, turn, called)
  const what = nameIn(FORMS, text)
  const right = rightIn(text)
  // "Not Nadia, Rakib" wants him in her place, unless both are on cards
  const isOther = right && right !== what && what?.endsWith(right.replace(OWN, ''))
  if (isOther && namedOnCards(call, turn, right).every(({ cards }) => !cards.length)) return []
  return what ? withoutOnCards(call, turn, what, MAY_BE_WISH.test(text)) : []
}

/** "Tell Nusrat to come at 7", "Rubel too" and a yes, "no, not Rubel": what was just done for him is taken back, and hers stays. */
function takenBackFor(call: ReadCall, turn: Turn, name: string | undefined): Piece[] {
  const { messages } = turn
  const [who, ...others] = name ? peopleNamed(call, name).people : []
  const isHis = ({ values }: Use) =>
    typeof values.who === 'string' && peopleNamed(call, values.who).people[0] === who
  const done = usesIn(messages).findLast(
    use => isHis(use) && isDone(use, messages) && isJustBefore(turn, use),
  )
  return who && !others.length && done ? [{ use: { ...UNDO, values: { which: done.values.who } } }] : []
}

/**
 * "No Rakib" names the right one, unless his is the card; "no, approve Rakib's" wants it. What a single card is about may as well be
 * put right: "no, fever".
 */
const isOnCards = (call: ReadCall, turn: Turn, what: string) =>
  !tellsToChange({ text: what }) &&
  wordsOf(what).every(
    ({ typed }) =>
      /^(?:and|or|n|ar|o|আর|ও)$/.test(typed) ||
      namedOnCards(call, turn, typed).some(
        ({ id, cards, isAbout }) => (id || turn.cards?.[1]) && cards.some(isAbout),
      ),
  )

/** What waits without `what`; nothing where no card says whether it is about that, and it `mayBeElse`. */
export function withoutOnCards(call: ReadCall, turn: Turn, what: string, mayBeElse = false): Piece[] {
  const { cards = [], messages } = turn
  // "kal na" is about no Kalam
  if (!cards.length || daysIn(what, clockOf(call)).length) return []
  if (wordsOf(what).every(({ typed }) => JUST_THAT.test(typed))) {
    const [card, ...others] = cards
    if (mayBeElse || !card) return []
    return others.length
      ? [{ text: `Whose, or which one? Say the name. ${stays(cards)}` }]
      : [
          { withdraws: card.use, card: card.id },
          {
            text: `All right, I took away “${card.title}”, and nothing of it is done. If you want it another way, tell me the whole of it again.`,
          },
        ]
  }
  const named = namedOnCards(call, turn, what)
  if (!named.length) return []
  const several = usesIn(messages).find(
    ({ id, values }) => values.others && named.some(({ cards }) => cards.some(({ use }) => use === id)),
  )
  if (several) {
    const { who, others, ...values } = several.values
    const isOut = (one: string) => named.some(({ isIt }) => isIt(one.trim()))
    const [first, ...rest] = `${who},${others}`.split(',').filter(one => one.trim() && !isOut(one))
    const without = { ...values, who: first?.trim(), ...(rest.length && { others: rest.join(',') }) }
    if (first) return [{ use: { ...several, values: without, insteadOf: several.id } }]
  }
  const name = named.map(one => one.name).join(' and ')
  const gone = cards.filter(card => named.some(one => one.cards.includes(card)))
  if (gone.length) return withdrawn(turn, gone, name, named)
  if (mayBeElse || !named.every(({ isSure }) => isSure)) return []
  // "Approve the incentives of November" may well be about them
  const mayBe = cards.filter(card => !namesSomebody(call, card))
  return mayBe.length ? withdrawn(turn, mayBe, name) : [{ text: `No card names ${name}. ${stays(cards)}` }]
}

function withdrawn(turn: Turn, gone: WaitingCard[], name: string, named: Named[] = []): Piece[] {
  const { cards = [] } = turn
  const isTheirs = gone.every(card => named.some(one => one.isAbout(card)))
  const titles = gone.map(({ title }) => `“${title}”`).join(', ')
  const said = isTheirs
    ? `All right, nothing is done about ${name}.`
    : `I can't leave ${name} out of ${titles}, so I took ${gone.length > 1 ? 'those cards' : 'the card'} away, and nothing of it is done. Name only what you want, and I prepare it anew.`
  const others = cards.filter(card => !gone.includes(card))
  const anew = notWith(turn, others, one => named.some(({ isIt }) => isIt(one)))
  const left = others.filter(({ use }) => !anew.some(({ insteadOf }) => insteadOf === use))
  return [
    ...gone.map(({ use, id }) => ({ withdraws: use, card: id })),
    { text: left.length ? `${said} ${stays(left)}` : said },
    ...anew.map(use => ({ use })),
  ]
}

/** "Ask Rubel and Nusrat for a meeting", "not Nusrat": his no longer says that she comes. */
const notWith = ({ messages }: Turn, cards: WaitingCard[], isOut: (name: string) => boolean) =>
  usesIn(messages)
    .filter(({ id }) => cards.some(({ use }) => use === id))
    .flatMap(use => {
      const { beside, ...values } = use.values
      const all = beside ? String(beside).split(', ') : []
      const still = all.filter(one => !isOut(one))
      const kept = still.length ? { ...values, beside: still.join(', ') } : values
      return still.length < all.length ? { ...use, values: kept, insteadOf: use.id } : []
    })

export const STILL_WAITS = 'Still waiting for your yes'
/** Said of cards that were looked at. */
export const stays = (cards: WaitingCard[]) =>
  cards.length > MOST_TOLD
    ? `${STILL_WAITS}: ${plural(cards.length, 'card')}.`
    : `${STILL_WAITS}: ${cards.map(({ title }) => `“${title}”`).join(', ')}.`
const MOST_TOLD = 3

/** "Tell Imran and Nadia …", "only Nadia": hers stays, and what the others were to get goes. */
function onlyForOne(call: ReadCall, turn: Turn, name: string): Piece[] {
  const { cards = [], messages } = turn
  const uses = begunWith(messages, lastUses(messages)[0]).filter(
    use => isOpen(use, messages) && isWaiting(use, messages),
  )
  const [person, ...others] = namedOnCards(call, turn, name)
  const together = cards.filter(({ use }) => uses.some(({ id }) => id === use))
  const gone = together.filter(card => !person?.isAbout(card))
  const isOneWish = uses.every(({ skill, values }) => !values.others && skill === uses[0]?.skill)
  if (!person?.id || others.length || !gone.length || gone.length === together.length || !isOneWish) return []
  const left = together.filter(card => !gone.includes(card))
  return [
    ...gone.map(({ use, id }) => ({ withdraws: use, card: id })),
    { text: `All right, only ${everyone(call).nameOf(person.id)}: nothing is done about anybody else.` },
    ...notWith(turn, left, one => !person.isIt(one)).map(use => ({ use })),
  ]
}

/** What somebody doesn't want it for. */
export const nameDropped = (text: string) => nameIn([...CALLED, ...FORMS], text)

const nameIn = (forms: RegExp[], text: string) =>
  forms.map(form => form.exec(text)?.groups?.name).find(Boolean)

/** "Cancel Hasina's leave" may be about leave that she has. */
const MAY_BE_WISH = /(?<!\p{L})(?:leave(?! out)|drop|forget|remove|cancel)(?!\p{L})/iu

const OWN = /['’]s?$/u

const JUST_THAT =
  /^(?:it|that|this|th[eo]se|them|him|her|his|hers|theirs|o|e|oke|ore|take|oder|eta|ota|oita|seta|koro|ওকে|ওরে|তাকে|ওদের|এটা|ওটা|সেটা|করো)$/u

const NO = String.raw`^(?:(?:no+|nope|wait|${OOPS}|but|and|also|ok|okay|na|না|kintu|please|pls|(?:eta|ota|oita|seta|এটা|ওটা|ওইটা|সেটা) (?:na|noy|না|নয়))[\s,.!]+)*`
/** "…, he is on leave", "…, o chutite" */
const WHY = String.raw`(?:[\s,.]+(?:because|cause|coz|as|since|he|she|they|his|her|karon|o|or|se|tar|কারণ|ও|ওর|সে|তার)(?:['’]?s)? \S.*)?`
/** "Not Hasina's, the others" */
const REST = '(?:,? (?:(?:but|just|only) )?(?:the )?(?:other|rest)s?(?: ones?)?)?'
const END = String.raw`${REST}(?:[\s,]+(?:for now|now|yet|also|too|as well|either|today|please|pls|though|out|alone|as it is|ekhon|akhon|এখন))*${WHY}[\s.!।]*$`
const NAME = String.raw`(?<name>[\p{L}\p{M}]+(?:,? (?!(?:about|that|to|because|if|when) )[\p{L}\p{M}]+){0,4}?)`
const ITS = `(?:['’]?s)?(?: (?:one|leave|request|card|message))?`
/** "Don't know", "don't worry" rule out nothing. */
const DONT = String.raw`(?:don'?t|do not|never) (?!(?:forget|let|worry|mind|know|have|understand|see|want|need|think|like|feel|agree|believe|care)\b)(?:write to|\p{L}+)`

const ONLY = new RegExp(
  `${NO}(?:(?:only|just|sh?udhu|শুধু) (?:for |to )?${NAME}|${NAME.replace('<name>', '<named>')} only)${ITS}(?: ?(?:r|er|র|ের))?(?: ?(?:ke|কে|ta|টা))?[\\s.!।]*$`,
  'iu',
)

/** "No Salma", "Salma no": a name, or what her card is about */
const CALLED = [
  `${NO}(?<=(?:no+|nope|na|না)[\\s,.!]+)${NAME}${ITS}${END}`,
  `${NO}${NAME}${ITS} (?:no|not)${END}`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

const FORMS = [
  `${NO}(?:not|(?:leave|skip|drop|forget|remove|cancel)(?: out)?|without|except|excluding|besides|${DONT}(?: (?:it|this|that)(?= \\p{L}))?) (?:for |to |about )?${NAME}${ITS}${END}`,
  `${NO}${NAME}${ITS} (?:has to|must|can|should|will have to|needs to) wait${END}`,
  `${NO}${NAME}${ITS} (?:later|not (?:now|yet))${END}`,
  `${NO}(?:there['’]?s |there is )?no need (?:for|to (?:tell|write to|message|inform|ask)) ${NAME}${END}`,
  `${NO}${NAME} (?:is(?: not|n['’]?t)|not) (?:needed|required|necessary)${END}`,
  `${NO}${NAME}(?: ?(?:ke|re|কে|রে))? (?:(?:bola|janano|asha|বলা|জানানো|আসা)r |(?:বলার|জানানোর|আসার) )?(?:lagbe|dorkar|লাগবে|দরকার) (?:na|nai|nei|না|নাই|নেই)${END}`,
  `${NO}${NAME}(?:['’]?r| er|র|ের|এর)?(?: ?(?:ta|টা|ke|কে|chuti|ছুটি))*(?: (?:approve|bol|jana|pat?ha|likh|di|kor|বল|জানা|পাঠ|লিখ|দি|কর)[\\p{L}\\p{M}]*)* (?:na|noy|thak|thaak|pore|baa?d[ey]?|chh?ara|না|নয়|থাক|পরে|বাদে?|ছাড়া)(?: (?:d[aei]?[owy]e?|den|din|hobe|dekhbo|দাও|দেন|দিন|দিয়ে|হবে|দেখব))?${END}`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))
