import type { AreaVersions } from '../../model/kernel/live'
import type { Effects } from './call'
import type { Company } from './company'

/** What the main thread has to tell others, as plain data. */
export interface News {
  company: number
  areas: string[]
  versions: AreaVersions
  bells: string[]
  ended: string[]
  due: string | null
}

export function newsOf(company: Company, { areas, bells, ended }: Effects): News {
  const versions = company.areaVersions()
  return {
    company: company.number,
    areas: [...areas],
    versions: Object.fromEntries([...areas].map(area => [area, versions[area] ?? 0])),
    bells: [...bells],
    ended: [...ended],
    due: company.nextDue(),
  }
}
