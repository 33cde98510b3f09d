import { LINK } from '../after-answer/points-told'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** A lead's line tells of their calls as well: with it, only the meeting counts for “an hour before”. */
export function meetingsTold(lines: string[]) {
  return lines.flatMap(line => {
    const [, name = ''] = [...line.matchAll(LINK)][0] ?? []
    const { when, ended = '' } = MEETING_ON.exec(line)?.groups ?? {}
    return name && when ? { line: `Meeting with ${name}, ${when}`, isOff: Boolean(ended) } : []
  })
}

const MEETING_ON =
  /(?<!\p{L})(?:met|meeting) on (?<when>(?:\p{Lu}\p{Ll}{2} )?\d{1,2} \p{Lu}\p{Ll}{2}(?: \d{4})?(?: at \d{1,2}:\d\d)?)(?<ended> was cancelled)?/u

/** "The meeting", "meeting ta", and of nothing else: with whom, only what was told before says. */
export const isOnlyMeeting = (text: string) => ONLY_MEETING.test(text.trim())
const ONLY_MEETING = writtenSo(
  '^(?:(?:the|that|this|my|our|amar|amader|oi|ei|আমার|আমাদের|ওই|এই) )*(?:meeting|মিটিং) ?(?:ta|টা)?(?: ?(?:r|er|র|এর|(?:য়)?ের))?$',
)

export const isOfMeeting = (text: string) => OF_MEETING.test(text)
const OF_MEETING = writtenSo('(?<!\\p{L})(?:meet(?!\\p{L})|meeting|মিটিং)')

/** "Azad bhai er sathe meeting ta kobe", "remind me an hour before the meeting": the only lead of whom the last answer tells */
export function leadTold({ messages }: Turn) {
  const told = messages.findLast(({ who, text }) => who !== 'person' && text)?.text ?? ''
  const [only, ...others] = new Set(Array.from(told.matchAll(TO_LEAD), ([, name = '']) => name))
  return others.length ? undefined : only
}
const TO_LEAD = /\[([^[\]]{1,120})\]\(leads:\d+\)/g
