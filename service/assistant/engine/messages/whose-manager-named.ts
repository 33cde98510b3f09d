/*
 * Gives a message the topic “about” somebody when it asks its reader to hand in or decide
 * something without saying whose. The name comes from `spoken`, and only where that is sure.
 */
import { withName } from '../../../../model/chat/to-them'
import { givenName } from '../../../../model/names'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Has Monir's probation ended?", "tell his manager to send me the evaluation": she leads others as well, and reads whose. */
export function withWhoseManagerNamed({ spoken, turn }: Thinking, use: Use): Use {
  const { what, topic, it } = use.values
  const [whose = ''] = spoken?.isSure ? spoken.likely : []
  const takesTopic = turn.skills.some(({ name, takes }) => name === use.skill && takes.topic)
  if (!whose || !takesTopic || topic || it || typeof what !== 'string' || !HANDS_IN.test(what)) return use
  const name = givenName(whose)
  return what.includes(name) || withName(what, name)
    ? use
    : { ...use, values: { ...use.values, topic: `about ${name}` } }
}

/**
 * English has the verb in front, Bangla at the end: “to send me the evaluation” after talk of
 * Monir gets “about Monir”.
 */
const HANDS_IN = writtenSo(
  '^(?:(?:to|please) )*(?:send|give|fill|write|finish|submit|sign|confirm|decide|review|check|approve|update)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:(?:path?ai?|janai?|likh|dekh|di|kora)te|(?:পাঠা|জানা|লিখ|দেখ|দি|করা)তে)[\\s.!।]*$',
)
