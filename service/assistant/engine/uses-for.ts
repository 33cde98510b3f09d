import { asListed } from './after-answer/as-listed'
import { askedNext } from './after-answer/asked-next'
import { onDayCorrected } from './after-answer/day-corrected'
import { asJustShown, GOES_ON, sameAgain } from './after-answer/follow-up'
import { unansweredWith } from './after-answer/how-it-stands'
import { isOfLast, likelyOfLast, stillAbout } from './after-answer/still-about'
import { changes } from './changes'
import { heldAgainst, measuredAsTold, withBothTimes } from './days/both-times'
import type { Use } from './engine'
import { inOtherWords } from './in-other-words'
import { withoutStrays } from './left-out'
import { doneToNamed, mayBeName, toldOfNamed } from './names/about-named'
import { aboutCalledByName, aboutStranger, toldByCode, withKnownNames } from './names/called-by-name'
import { comparable } from './reading/read-words'
import type { Found, Thinking } from './thinking'
import { understand } from './understand'
import { isNotOurs } from './unsure'

/** The skills that tell or do what is asked for, with all that it leaves open as the conversation had it. */
export async function usesFor(thinking: Thinking): Promise<Found> {
  const known = understand(thinking)
  const found = withBothTimes(
    thinking,
    known.length || isNotOurs(thinking) ? known : await inOwnWords(thinking),
  )
  // the skill that told the last answer knows what goes on with it
  const isNext = askedNext(thinking).length > 0
  const ofLast = isNext ? found : found.filter(use => isOfLast(thinking, use))
  const said = found.length && !ofLast.length ? likelyOfLast(thinking) : ofLast
  const meant = said.map(use => measuredAsTold(thinking, heldAgainst(thinking, stillAbout(thinking, use))))
  const named = await Promise.all(
    meant
      .map(use => asListed(thinking, sameAgain(thinking, asJustShown(thinking, use))))
      .map(async use => (await aboutStranger(thinking, use)) ?? withKnownNames(thinking, use)),
  )
  const told = named.flatMap(use => (use ? onDayCorrected(thinking.call, thinking.turn, use) : []))
  // what was found by a name is about that
  const isByName = (uses: Use[]) => uses.some(use => !meant.some(({ skill }) => skill === use.skill))
  // “when was this sent?” after invoices is no question about pay slips
  const isSure = isByName(told) || isNext
  const uses = isSure ? told : withoutStrays(thinking, told)
  return { uses: [...stillWanted(thinking, uses), ...uses], isFound: isByName(uses) }
}

/** "I came at 7:30 today, correct it" (asked why), "and I left at 5 yesterday": both. */
function stillWanted({ call, turn, last, asked }: Thinking, uses: Use[]) {
  const isMore = last && GOES_ON.test(comparable(asked.text).trim())
  const isChange = uses.some(use => turn.skills.some(one => one.name === use.skill && changes(call, one)))
  const waiting = isMore && isChange ? unansweredWith(last, turn.messages) : []
  return waiting.filter(({ id }) => !uses.some(use => use.id === id || use.insteadOf === id))
}

async function inOwnWords(thinking: Thinking) {
  // a word that nobody asks for anything with may be a name: then it is about that
  const named = thinking.request.words.slice(0, MOST_READ).some(word => mayBeName(thinking, word))
    ? await aboutCalledByName(thinking)
    : []
  if (named.length) return named
  const alike = inOtherWords(thinking)
  if (alike.length) return alike
  const done = await doneToNamed(thinking)
  const known = done ? [done] : await aboutCalledByName(thinking)
  const told = known.length ? undefined : (toldByCode(thinking) ?? (await toldOfNamed(thinking)))
  return told ? [told] : known
}

/** A name stands near the beginning of what somebody asks. */
const MOST_READ = 60
