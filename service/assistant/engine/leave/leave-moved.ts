import { lastUses } from '../after-answer/how-it-stands'
import { movedTo } from '../cards/moved-then'
import type { Turn } from '../engine'

/** "Is my leave approved?", "move it to the 14th": that leave, and no work; what they ask for just now is put right. */
export function withLeaveMoved(text: string, { messages, skills }: Turn) {
  const to = movedTo(text)
  const [use, ...others] = lastUses(messages)
  const shown = skills.find(({ name }) => name === use?.skill)
  if (!to || others.length || shown?.cancelledBy !== 'leave_withdraw') return text
  if (shown.takes.corrects) return `no, ${to}`
  const when = String(use?.values.when ?? '')
  return `move my leave ${ONE_DAY.test(when) ? `of ${when} ` : ''}to ${to}`
}

const ONE_DAY = /^(?:the )?(?:\d{1,2}(?:st|nd|rd|th)?(?: [a-z]{3,9})?|[a-z]{3,9} \d{1,2}|[a-z]{3,6}day)$/i
