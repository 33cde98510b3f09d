import { addDays, periodText } from '../../../../model/dates'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { timeHandled } from '../days/time-handled'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "When does the fire licence end?", "add a task: train Babul before that": due the day before, as the item is read without that answer. */
export function dueBeforeThat(thinking: Thinking, use: Use): Use {
  const { title, day } = use.values
  const [then = ''] = BEFORE_THAT.exec(String(title ?? '')) ?? []
  if (use.skill !== 'item_add' || day || !then) return use
  const clock = clockOf(thinking.call)
  const [told, ...others] = daysIn(timeHandled(thinking) ?? '', clock)
  // "valid until 25 Feb" began before
  const first = told && (told.from > clock.today ? told.from : told.to)
  const due = first && (/^\W*by/i.test(then) ? first : addDays(first, -1))
  if (!due || others.length || due < clock.today) return use
  return {
    ...use,
    values: { ...use.values, title: String(title).slice(0, -then.length), day: periodText(due) },
  }
}

export const BEFORE_THAT = writtenSo(
  '(?<=[\\p{L}\\p{M}\\p{N}]),? (?:before (?:that|then|it)|by then|(?:tar|er|তার|এর) (?:agei?|আগেই?))[\\s.!।]*$',
)
