import { monthEnd, monthStart, monthYear } from '../../../model/dates'
import type { Work } from '../../kernel/skill'
import { hasLeft } from '../../people'

/** The month meant where none is named: this one has nothing of whoever left before it. */
export async function lastMonthHere(work: Work, id: string) {
  const { lastDay = '' } = (id !== work.me.id && (await hasLeft(work, id))) || {}
  const from = monthStart(lastDay || work.today)
  return from < monthStart(work.today)
    ? { from, to: monthEnd(from), label: `in ${monthYear(from)}, their last month here` }
    : undefined
}

/** Why nothing is told of somebody's days: that they had left isn't a matter of rights. */
export async function cantSee(
  work: Work,
  { id, name }: { id: string; name: string },
  { what = 'attendance', from = work.today } = {},
) {
  const left = await hasLeft(work, id)
  const isOwnReport = (await work.ask('people.dir')).some(
    one => one.id === id && one.reportsTo === work.me.name,
  )
  if (left?.lastDay && left.lastDay < from) return left.text
  if (left) return `${left.text} Their ${what} until then is for People admins to see.`
  return isOwnReport
    ? `${name} reports to you, but ${what} isn't open to you: ask a People admin about it.`
    : `You can't see ${name}'s ${what}: whoever leads them does, and People admins.`
}
