/*
 * Works out the reactions after the reader adds or removes an emoji, returning a new array and
 * leaving the given one untouched.
 */
import type { ChatReaction, Reaction } from '../../../model/chat/chat'

/** A message's reactions once its reader gave one, or took it back. */
export function withReaction(reactions: ChatReaction[], emoji: Reaction, on: boolean): ChatReaction[] {
  const isKnown = reactions.some(reaction => reaction.emoji === emoji)
  if (on && !isKnown) return [...reactions, { emoji, n: 1, mine: true, names: ['You'] }]
  // An emoji already in the wanted state isn't counted twice. Taking back the only reaction brings
  // n from 1 to 0, and the filter drops it.
  return reactions
    .map(reaction => (reaction.emoji === emoji && reaction.mine !== on ? turned(reaction, on) : reaction))
    .filter(({ n }) => n > 0)
}

function turned({ emoji, n, names }: ChatReaction, on: boolean): ChatReaction {
  const others = names.filter(name => name !== 'You')
  return { emoji, n: n + (on ? 1 : -1), mine: on, names: on ? [...others, 'You'] : others }
}
