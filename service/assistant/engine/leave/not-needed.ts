import type { ReadCall } from '../../../kernel/call'
import { isOpen, usesIn } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { timeOf } from '../days/time-before'
import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'

/** "I can't come on Monday", and before that is asked for, "I can come after all": no other leave of theirs is meant. */
export function needsNoLeave(call: ReadCall, { messages, skills }: Turn, text: string) {
  const last = usesIn(messages).at(-1)
  if (!last || !ASKS_FOR_LEAVE.test(last.skill) || !isOpen(last, messages)) return false
  const coming = skills.find(({ name }) => name === 'leave_withdraw')?.hears?.(comparable(text).trim())
  const [day] = daysIn(String(coming?.when ?? ''), clockOf(call))
  const leave = timeOf(call, skills, last)
  return coming !== undefined && (!day || !leave || (leave.from <= day.to && day.from <= leave.to))
}

const ASKS_FOR_LEAVE = /^leave_(?:request|how)$/
