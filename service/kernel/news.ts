import type { ReadCall } from './call'
import type { Office } from './office'

/** What the main process has to tell others, as plain data. */
export interface News {
  company: number
  areas: ChangedArea[]
  /** each as text, with whose pages hear it */
  events: [event: string, people: Set<string>][]
  /** sessions whose streams close */
  ended: Set<string>
  due: string | null
  /** what those who run VexoKX know of the company may have changed */
  isOutlined: boolean
}

export interface ChangedArea {
  name: string
  version: number
  /** whom the change concerns, unless that is everybody */
  people?: Set<string>
}

/** For more people than this it isn't worked out who answers for them: everybody hears. */
const MANY = 50

export function newsOf(call: ReadCall): News {
  const { company, effects, modules } = call
  const versions = effects.areas.size ? company.areaVersions() : {}
  return {
    company: company.number,
    areas: [...effects.areas].map(([name, subjects]) => ({
      name,
      version: versions[name] ?? 0,
      ...(subjects !== 'everybody' &&
        subjects.size <= MANY && { people: new Set(modules.members.seeing(call, subjects, name)) }),
    })),
    events: [...effects.events],
    ended: effects.ended,
    due: company.nextDue(),
    isOutlined: Boolean(effects.isSeen) || modules.outlined.some(name => effects.writes.has(name)),
  }
}

/** Of what was noted down while reading, also by others in this process. */
export function notedNews({ noted, companies }: Office): News[] {
  const found = [...noted].flatMap(number => companies.get(number) ?? [])
  noted.clear()
  return found.map(company => ({
    company: company.number,
    ...{ areas: [], events: [], ended: new Set(), due: company.nextDue(), isOutlined: true },
  }))
}
