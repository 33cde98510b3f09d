/*
 * Works out whose waiting cards a short typed refusal is about and answers with pieces that
 * withdraw or replace them. The text is tried first as "only X", which keeps that person's card
 * and withdraws the others, then as "not X", which takes X off the newest waiting card that names
 * them. Both ways need the name to fit exactly one person. An empty list means that nothing here
 * applied.
 */
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { clockOf } from './company-clock'
import type { Piece, Turn } from './engine'
import { isOpen, isWaiting } from './how-it-stands'
import { peopleNamed } from './people-named'
import { daysIn } from './read-days'
import { comparable } from './read-words'

/**
 * "No, not Hasina's", "leave hasina's for now", "hasina'r ta thak": what waits for a yes about her goes, and all else stays. A
 * message to several people is put up again without her.
 */
export function droppedFromCards(call: ReadCall, { messages }: Turn, typed: string): Piece[] {
  const text = comparable(typed).trim()
  const only = ONLY.exec(text)?.groups
  if (only) return onlyForOne(call, messages, only.name ?? only.named ?? '')
  const name = nameDropped(text)
  const { people, isSure } = name ? peopleNamed(call, name) : { people: [], isSure: false }
  // Two people of the same name give an empty list, since a guess could drop the wrong card.
  const [person, ...namesakes] = people
  // "kal na" is about no Kalam
  if (!person || namesakes.length || daysIn(name ?? '', clockOf(call)).length) return []
  const isThey = (one: string) => peopleNamed(call, one.trim()).people[0] === person
  const uses = messages.flatMap(said => (said.who === 'vexo' && said.uses) || [])
  const waiting = uses.filter(use => isOpen(use, messages) && isWaiting(use, messages))
  // The newest waiting use that names this person wins, whether they stand in `who` or among the
  // comma-separated `others`.
  const use = waiting.findLast(({ values: { who, others = '' } }) =>
    `${who ?? ''},${others}`.split(',').some(one => one.trim() && isThey(one)),
  )
  const { nameOf } = everyone(call)
  if (!use)
    return waiting.length && isSure && /^(?:no|na|না|not)[\s,.!]/iu.test(text)
      ? [{ text: `Nothing about ${nameOf(person.id)} waits for your yes.` }]
      : []
  // `who` and `others` are taken out of the values here, so that an old `others` can't survive in
  // the new use when just one person is left.
  const { who, others, ...values } = use.values
  const [first, ...rest] = `${who},${others ?? ''}`.split(',').filter(one => one.trim() && !isThey(one))
  if (!first)
    return [
      { withdraws: use.id },
      { text: `All right, nothing is done about ${nameOf(person.id)}. Any other card stays.` },
    ]
  // The first who remains moves up to `who`: with `who` Hasina and `others` "Imran,Nadia",
  // dropping Hasina gives `who` Imran and `others` "Nadia".
  const without = { ...values, who: first.trim(), ...(rest.length && { others: rest.join(',') }) }
  return [{ use: { ...use, values: without, insteadOf: use.id } }]
}

/** "Tell Imran and Nadia …", "only Nadia": hers stays, and what the others were to get goes. */
function onlyForOne(call: ReadCall, messages: Turn['messages'], name: string): Piece[] {
  const [person, ...namesakes] = peopleNamed(call, name).people
  const said = messages.findLast(one => one.who === 'vexo' && one.uses?.length)
  const uses = ((said?.who === 'vexo' && said.uses) || []).filter(
    use => isOpen(use, messages) && isWaiting(use, messages),
  )
  const isHers = ({ values: { who, others } }: (typeof uses)[number]) =>
    !others && peopleNamed(call, String(who ?? '')).people[0] === person
  // A message with `others` counts as not hers, even if she is its `who`. Something must go and
  // something must stay, all of one skill, or nothing is touched.
  const gone = uses.filter(use => !isHers(use))
  const isOneWish = uses.every(({ skill, values }) => values.who && skill === uses[0]?.skill)
  if (!person || namesakes.length || !gone.length || gone.length === uses.length || !isOneWish) return []
  return [
    ...gone.map(({ id }) => ({ withdraws: id })),
    { text: `All right, only ${everyone(call).nameOf(person.id)}: nothing is done about anybody else.` },
  ]
}

/** Whom somebody doesn't want it for. */
export const nameDropped = (text: string) => FORMS.map(form => form.exec(text)?.groups?.name).find(Boolean)

const NO = String.raw`^(?:(?:no+|nope|wait|sorry|oops|actually|but|and|ok|okay|na|না|kintu|please|pls)[\s,.!]+)*`
const END = String.raw`(?:[\s,]+(?:for now|now|yet|today|please|pls|though|out|alone|as it is|ekhon|akhon|এখন))*[\s.!।]*$`
/**
 * One to three words, taken lazily, so that endings such as "'s" or "for now" are left to the
 * patterns behind it.
 */
const NAME = String.raw`(?<name>[\p{L}\p{M}]+(?: [\p{L}\p{M}]+){0,2}?)`
const ITS = `(?:['’]?s)?(?: (?:one|leave|request|card|message))?`

const ONLY = new RegExp(
  `${NO}(?:(?:only|just|sh?udhu|শুধু) (?:for |to )?${NAME}|${NAME.replace('<name>', '<named>')} only)(?: ?(?:ke|কে))?[\\s.!।]*$`,
  'iu',
)

/**
 * Each form must fit the whole message, and the first that fits gives the name. "hasina'r ta thak"
 * fits the last one: name "hasina", then "'r", "ta" and "thak".
 */
const FORMS = [
  `${NO}(?:not|(?:leave|skip|drop|forget|remove|cancel)(?: out)?|without|except|(?:don'?t|do not) (?:approve|decline|send|tell|do|include|write to|message)) (?:for |to )?${NAME}${ITS}${END}`,
  `${NO}${NAME}${ITS} (?:has to|must|can|should|will have to|needs to) wait${END}`,
  `${NO}${NAME}${ITS} (?:later|not (?:now|yet))${END}`,
  `${NO}${NAME}(?:['’]?r| er|র|ের|এর)?(?: ?(?:ta|টা|ke|কে|chuti|ছুটি))* (?:na|noy|thak|thaak|pore|baa?d|না|নয়|থাক|পরে|বাদ)(?: (?:d[ae]?[ow]|den|din|hobe|dekhbo|দাও|দেন|দিন|হবে|দেখব))?${END}`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))
