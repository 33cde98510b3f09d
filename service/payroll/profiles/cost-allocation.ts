import { todayBd } from '../../../model/dates'
import type { CostAllocation, CostChoice } from '../../../model/payroll/pay-profile'
import { positionOn } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { departmentNames, everyone } from '../../people'
import { Profiles } from './profile-records'

/** To which departments somebody's pay is costed: by choice, else as the directory had them on a day. */
export function costAllocation(
  call: ReadCall,
  { person: id, cost }: { person: string; cost: CostChoice },
  day = todayBd(call.now),
): CostAllocation {
  const names = departmentNames(call)
  const known = (shares: { dept: string; bp: number }[]) =>
    shares.map(({ dept, bp }) => ({ id: dept, name: names.get(dept) ?? 'A department that is gone', bp }))
  const answer = (src: CostAllocation['src'], shares: { dept: string; bp: number }[]): CostAllocation => {
    const ok = shares.length > 0 && shares.every(({ dept }) => names.has(dept))
    const why = ok ? '' : shares.length ? 'this department is gone' : 'pick a department'
    return { src, set: cost.dept, alloc: known(shares), ok, why }
  }
  if (cost.split?.length) return answer('split', cost.split)
  if (cost.dept) return answer('one', [{ dept: cost.dept, bp: 10_000 }])
  const person = everyone(call).byId.get(id)
  const [first] = person ? positionOn(person, day).departmentIds : []
  // without any departments there is nothing to tell apart
  if (!names.size) return { src: 'none', set: '', alloc: [], ok: true, why: '' }
  return first ? answer('people', [{ dept: first, bp: 10_000 }]) : answer('none', [])
}

/** The same of somebody whom no sheet need know; nobody where no department bears it. */
export function costBearers(call: ReadCall, person: string, day: string) {
  const profile = call.records(Profiles).first({ person })
  const { alloc } = costAllocation(call, profile ?? { person, cost: { dept: '' } }, day)
  return alloc.length ? alloc : [{ id: '', bp: 10_000 }]
}
