import { monthEnd } from '../../../model/dates'
import { remembered, rememberedOf } from '../../../model/remembered'
import type { LeaveTerms, LeaveType } from '../../../model/time/leave'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import { asItStood } from '../../kernel/store/as-it-stood'
import { ownPart } from '../../kernel/store/kind'
import { LeaveTypes } from './leave-records'

/** The kinds of leave that the company keeps, in the order in which they were added. */
export const leaveTypes = (call: ReadCall): LeaveType[] =>
  call
    .records(LeaveTypes)
    .find()
    .filter(({ removed }) => !removed)
    .map(({ removed: _removed, ...type }) => ownPart(type))

/** What a kind gives and carries in a year; one that is over keeps the terms on which it ended. */
export const leaveTerms = keptWhile([LeaveTypes], call => {
  const past = new Map(leaveTypes(call).map(({ id }) => [id, call.records(LeaveTypes).past(id)]))
  // what a company chose in its first month was never otherwise
  const firstMonth = monthEnd(companyDetails(call).since)
  const termsOf = rememberedOf((type: LeaveType) =>
    remembered((year: number): LeaveTerms => {
      const end = `${year}-12-31`
      return asItStood(type, past.get(type.id) ?? [], end > firstMonth ? end : firstMonth)
    }),
  )
  return (type: LeaveType, year: number) => termsOf(type)(year)
})

export function leaveTypeOf(call: ReadCall, id: string): LeaveType {
  return (
    leaveTypes(call).find(type => type.id === id) ??
    refuse('This kind of leave is no longer here. Choose another.', 'notfound')
  )
}

export function saveLeaveType(
  call: ChangeCall,
  { id, ...type }: Omit<LeaveType, 'id' | 'code'> & { id?: string | undefined },
) {
  const others = leaveTypes(call).filter(other => other.id !== id)
  const isSameName = ({ name }: { name: string }) => name.toLowerCase() === type.name.toLowerCase()
  if (others.some(isSameName)) refuse(`There is a kind of leave called ${type.name} already.`)
  const types = call.records(LeaveTypes)
  const code = codeFor(type.name, others)
  // what people have and took of a kind comes back with its name
  const removed = id ? undefined : types.find().findLast(one => one.removed && isSameName(one))
  if (id) types.change(id, type)
  else if (removed) types.change(removed.id, { ...type, code, removed: false })
  else types.add({ ...type, code })
}

export const removeLeaveType = (call: ChangeCall, id: string) => {
  call.records(LeaveTypes).change(id, { active: false, removed: true })
}

/** "Study leave" is SL, or SL2 when that is taken. */
function codeFor(name: string, others: LeaveType[]) {
  const letters = name
    .replaceAll(/[^\p{L} ]/gu, '')
    .split(' ')
    .filter(Boolean)
  const code = (
    letters.length > 1 ? letters.slice(0, 2).map(word => word[0]) : [letters[0]?.slice(0, 2) ?? 'L']
  )
    .join('')
    .toUpperCase()
  const taken = new Set(others.map(other => other.code))
  const free = [code, ...Array.from({ length: others.length + 1 }, (_, index) => `${code}${index + 2}`)]
  return free.find(one => !taken.has(one)) as string
}
