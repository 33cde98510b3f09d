import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { peopleNamed } from '../names/people-named'

/** As its reader knows it: “your leave”, “Lipi’s leave” */
export function whoseThing(call: ReadCall, whose: string, thing: string, reader: unknown) {
  const isReaders = peopleNamed(call, whose).people[0]?.id === peopleNamed(call, String(reader)).people[0]?.id
  return isReaders ? `your ${thing}` : `${givenName(whose)}’s ${thing}`
}
