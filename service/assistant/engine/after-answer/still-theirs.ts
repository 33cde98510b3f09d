import { changes } from '../changes'
import type { Use } from '../engine'
import { MEANS_THE_LAST } from '../how-sure'
import { likelySkillsFor } from '../learned'
import { isAboutMe, seesOthers } from '../names/whose'
import { saysHim } from '../reading/read-request'
import { comparable, isOwn, saysLittle, saysMuch } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { inSpan } from '../reading/spans'
import { tellsToChange } from '../reading/wishes'
import type { Found, Thinking, UsesFor } from '../thinking'
import { FEW, GOES_ON } from './follow-up'
import { lookedUp } from './last-used'
import { peopleListed } from './people-listed'
import { isOfPeopleOrPay, saysNoThing } from './still-about'

/**
 * "Hasina's leave left", "salary?": hers, and never one's own, which the same word asks for elsewhere. After a list of several it
 * can't be known whose, and `oneOf` them is an example. "Unread messages" and "VAT return status" are asked as if they came first.
 */
export async function stillTheirs(
  thinking: Thinking,
  uses: Use[],
  usesFor: UsesFor,
): Promise<(Found & { of: Thinking }) | { oneOf: string } | undefined> {
  const { asked, request } = thinking
  // "my sales last month", "why less?" isn't asked of anybody's pay
  if (saysNoThing(thinking)) return undefined
  const { words } = request
  // "phone number ta den" says no more than "phone number"
  const saysFew = words.length <= FEW && words.filter(word => !saysLittle(word)).length < FEW - 1
  const isShort = words.length - Number(GOES_ON.test(request.text)) < FEW || saysFew || words.some(saysHim)
  const isNamed =
    WHO_ALL.test(comparable(asked.text)) ||
    request.people.length > 0 ||
    request.groups.length > 0 ||
    request.things.length > 0
  // "who sold most this month?", "আর গত মাসে": all of them again
  const last = lookedUp(thinking)
  const isOfAll = last && !toldWhose(last) && uses.some(({ skill }) => skill === last.skill.name)
  if (isOfAll || !isShort || isNamed || isAboutMe(request) || !uses.every(use => tellsOfAsker(thinking, use)))
    return undefined
  const [who, ...others] = toldOf(thinking)
  if (!who || (!uses.length && (others.length || !mayBeOfHer(thinking)))) return undefined
  const of = thinking.asIf(`${who}'s ${request.text.replace(GOES_ON, '').trim()}`)
  const found = await usesFor(of)
  // "who is on leave?" may tell of one by chance
  const isSpokenOf = last !== undefined && toldWhose(last) !== undefined
  const isTheirs =
    found.uses.every(use => !takesForOther(of, use, who)) &&
    ((found.uses.length > 0 && found.uses.every(use => tellsOfSomebody(of, use, isSpokenOf))) ||
      request.words.some(saysHim) ||
      (uses.length > 0 && isSpokenOf && isToldOfOthers(of)) ||
      (isSpokenOf && isToldElsewhere(thinking, uses)))
  // "is Rafi in today?", "has it been paid?": whatever “it” is, nobody spoke of his pay
  const isOfOther = found.uses.some(use =>
    thinking.turn.skills.some(one => one.name === use.skill && one.module !== last?.skill.module),
  )
  if (!isTheirs || (isOfOther && MEANS_THE_LAST.test(request.text))) return undefined
  return others.length ? { oneOf: who } : { ...found, of }
}

/** "Hasina's VAT return" gives her one, and "Hasina's unread messages" are looked for in a conversation called so. */
const takesForOther = ({ call, turn }: Thinking, { skill: name, values }: Use, who: string) =>
  turn.skills.some(
    skill =>
      skill.name === name &&
      (changes(call, skill) ||
        slotsOf(skill).some(
          ([slot, { kind }]) => kind === 'text' && String(values[slot] ?? '').includes(who),
        )),
  )

const tellsOfSomebody = ({ turn }: Thinking, { skill: name, values }: Use, isOfAnything: boolean) =>
  turn.skills.some(
    skill =>
      skill.name === name &&
      (isOfAnything || isOfPeopleOrPay(skill)) &&
      slotsOf(skill).some(([slot, { kind }]) => kind === 'person' && values[slot]),
  )

/** Also where whoever asks may not see that */
const isToldOfOthers = ({ call, close }: Thinking) =>
  close.some(
    ({ skill, score }) =>
      score > HALF && !changes(call, skill) && slotsOf(skill).some(([, { kind }]) => kind === 'person'),
  )
const HALF = 0.5

/** "Hasina r basic koto?", "ar last kobe bareche?": where her raises are closed to whoever asks, their own is no answer either. */
function isToldElsewhere({ turn, index, request }: Thinking, uses: Use[]) {
  const found = turn.skills.filter(({ name }) => uses.some(use => use.skill === name))
  const likeliest = likelySkillsFor(index, request).find(({ skill }) => skill && turn.skills.includes(skill))
  return (found.length ? found : [likeliest?.skill]).every(skill => skill?.ofOther)
}

/** "Ke ke chuti cheyeche?" asks of everybody. */
const WHO_ALL = /(?<![\p{L}\p{M}])(?:ke ke|kar kar|kara|কে কে|কার কার|কারা)(?![\p{L}\p{M}])/iu

/** "Paid?" is hardly a question by itself. */
const mayBeOfHer = ({ request }: Thinking) =>
  request.words.some(word => saysMuch(word) && !inSpan(request, word)) && !tellsToChange(request)

/** Whom the last answer was about */
function toldOf(thinking: Thinking): string[] {
  const last = lookedUp(thinking)
  const who = last && toldWhose(last)
  if (who) return who === 'me' ? [] : [String(who)]
  // who sees nobody else's asks for their own
  return last && seesOthers(thinking.call) ? peopleListed(thinking.call, thinking.turn) : []
}

function toldWhose({ skill, values }: NonNullable<ReturnType<typeof lookedUp>>) {
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  return whose && values[whose]
}

/** Where nobody is named, it tells of whoever asks. */
function tellsOfAsker({ call, turn, index }: Thinking, { skill: name, values }: Use) {
  const skill = turn.skills.find(one => one.name === name)
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  if (!skill || skill.guides || changes(call, skill) || (whose && values[whose])) return false
  // "pending approvals" are whoever's
  if (name === 'approvals_waiting') return false
  const phrases = index.phrasesOf.get(skill) ?? []
  const ofOne = phrases.filter(
    ({ words, parts }) => words.some(isOwn) || (whose !== undefined && parts.includes(whose)),
  )
  return 2 * ofOne.length > phrases.length
}
