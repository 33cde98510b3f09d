import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'

/** As its reader knows it: “your leave”, “Lipi’s leave”; with “who does it meanwhile?” behind their leave, “it” is their work. */
export function whoseThing(
  call: ReadCall,
  whose: string,
  decided: string,
  { who: reader, what }: Use['values'],
) {
  const thing = decided === 'leave' && IS_DONE.test(String(what)) ? 'work' : decided
  const isReaders = peopleNamed(call, whose).people[0]?.id === peopleNamed(call, String(reader)).people[0]?.id
  return isReaders ? `your ${thing}` : `${givenName(whose)}’s ${thing}`
}
/** “Sumi Rani Das asks for sick leave, Tue 16 Feb” is for her “your sick leave on Tue 16 Feb”. */
export function leaveAskedFor(call: ReadCall, title: string, values: Use['values']) {
  const [, whose = '', leave, days] = ASKS_FOR_LEAVE.exec(title) ?? []
  return leave && `${whoseThing(call, whose, leave, values)} on ${days}`
}
const ASKS_FOR_LEAVE = /^([^,]{2,80}?) asks for ([^,]*leave), (.+)$/u

const IS_DONE = /(?<!\p{L})(?:do(?:es|ing)?|covers?|handles?|looks? after) it(?!\p{L})/iu
