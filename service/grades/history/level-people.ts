/*
 * Lists one page of the people on a level, each with what the caller may know of their pay and may
 * do about their grade. Rights are applied before the page is cut, so the total and the next page
 * count only people whom the caller may see.
 */
import { todayBd } from '../../../model/dates'
import type { LevelPeople } from '../../../model/grades/person-grade'
import { GRADE_REASONS } from '../../../model/grades/person-grade'
import { PAGE_LENGTH, type PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { GradeChanges } from '../changes/grade-changes'
import { Frameworks, needLevel } from '../frameworks/frameworks'
import { gradeRightsOver } from '../rights'
import { entriesToCome, gradesNow } from './entries'
import { paidOn } from './paid-on'

/** Who is on a level now, by name, as far as the caller answers for them. */
export function levelPeople(
  call: ReadCall,
  framework: string,
  code: string,
  { after = '0', limit = PAGE_LENGTH }: PageAsked = {},
): LevelPeople {
  const { id, level, above } = needLevel(call, call.records(Frameworks).need(framework), code)
  const grades = gradesNow(call)
  const { list, nameOf } = everyone(call)
  const rightsOver = gradeRightsOver(call)
  const changes = call.seen(GradeChanges)
  const onIt = list.filter(person => grades.get(person.id)?.level === id && rightsOver(person.id).see)
  const paid = paidOn(call)
  const today = todayBd(call.now)
  // Entries come nearest first and a later one overwrites, so of two moves ahead the last decides.
  const movesTo = new Map(entriesToCome(call).map(({ personId, level }) => [personId, level]))
  // The cursor is a position in the list, sent as text; what isn't a number starts at the top.
  // With 120 people and a limit of 50, pages start at 0, 50 and 100, and the last gives no next.
  const start = Number(after) || 0
  const people = onIt.slice(start, start + limit).map(person => {
    const { pay, promote } = rightsOver(person.id)
    const grade = grades.get(person.id)
    const waiting = changes.first({ personId: person.id, status: 'pending' })
    // A null gross can mean either that the caller may not see pay or that none is known.
    return {
      id: person.id,
      name: nameOf(person.id),
      title: person.jobTitle,
      reasonLabel: grade ? GRADE_REASONS[grade.reason] : '',
      since: grade?.effective ?? '',
      gross: pay ? (paid(person.id, today).pay?.gross ?? null) : null,
      pending: waiting?.kind ?? null,
      // whoever comes to another level soon is promoted from there
      canPromote: promote && (movesTo.get(person.id) ?? id) === id,
    }
  })
  return {
    level: level.code,
    people: {
      items: people,
      total: onIt.length,
      ...(start + limit < onIt.length && { next: String(start + limit) }),
    },
    next: above ? { code: above.code } : null,
  }
}
