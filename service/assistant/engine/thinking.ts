import { recordOnPage } from '../../../model/assistant/record-on-page'
import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import { usesIn } from './after-answer/how-it-stands'
import { withTimeBeforeNamed } from './days/before-that-named'
import { timeBefore, withDaysOnCard, withDaysTold, withTimeBefore } from './days/time-before'
import type { Said, Turn, Use } from './engine'
import type { SpokenOf } from './names/spoken-of'
import { whomMeant } from './names/whom-meant'
import { type Match, matches } from './reading/match-skill'
import { type Request, readRequest, type Thing } from './reading/read-request'
import { indexOf, type SkillIndex } from './reading/skill-index'
import { wishMeant } from './reading/wish-meant'

export type Asked = Extract<Said, { who: 'person' }>

/** A request with all that helps to find out what is meant by it. */
export interface Thinking {
  call: ReadCall
  turn: Turn
  asked: Asked
  index: SkillIndex
  request: Request
  /** the best first, also those that this person may not have */
  close: Match[]
  /** what was used last, from which a conversation may go on */
  last: Use | undefined
  /** whom the conversation was about last */
  earlier: string | undefined
  /** whom the last answer was about */
  spoken: SpokenOf | undefined
  /** a part of it, or what is meant by it; `about` is who was named before */
  read(text: string, about?: string): Request
  /** the same, where it goes on with what a skill was used for last */
  readOn(text: string, skill: Skill): Request
  /** the same once it's known that it names a record */
  knowing(thing: Thing): Thinking
  /** a part of it as if that were all; `whom` is who was named before */
  asIf(text: string, whom?: string): Thinking
}

export function think(
  call: ReadCall,
  turn: Turn,
  asked: Asked,
  { thing, whom }: { thing?: Thing; whom?: string | undefined } = {},
): Thinking {
  const index = indexOf(call.modules.skills)
  const { task, page } = asked
  const record = task ?? (page && recordOnPage(page))
  const people = whomMeant(call, index, turn, { asked, whom })
  const { earlier, spoken, her } = people
  const { text: wish, whose } = wishMeant(call, turn, asked, people)
  const request = readRequest(call, index, {
    text: withTimeBefore(
      call,
      withTimeBeforeNamed(call, withDaysTold(call, withDaysOnCard(call, wish, turn), turn)),
      turn,
    ),
    record,
    earlier: her(wish),
    thing,
  })
  const uses = usesIn(turn.messages)
  // what was only searched for, as nothing else was found, isn't what they talk about
  const last = uses.findLast(({ skill }) => skill !== 'find') ?? uses.at(-1)
  return {
    ...{ call, turn, asked, index, request, last, earlier },
    close: matches(call, index, request),
    spoken: whose ? { likely: [whose], others: [], isSure: true } : spoken,
    read: (text, about = her(text)) => readRequest(call, index, { text, record, earlier: about }),
    readOn(text, skill) {
      const time = timeBefore(call, skill, turn, last)
      return readRequest(call, index, { text, record, earlier: her(text), time })
    },
    knowing: known => think(call, turn, asked, { thing: known, whom }),
    asIf: (text, whom) => think(call, turn, { ...asked, text }, { whom }),
  }
}

/** What to use for what was asked; it may have been found by a name. */
export interface Found {
  uses: Use[]
  isFound: boolean
}
export type UsesFor = (thinking: Thinking) => Promise<Found>
