/** Who a notice is for; `except` alone names nobody. */
export interface NoticeAudience {
  /** all whom the sender may write to */
  everyone?: boolean | undefined
  /** departments and people by id, teams as profiles name them */
  departments?: string[] | undefined
  teams?: string[] | undefined
  people?: string[] | undefined
  except?: string[] | undefined
}

export interface AudiencePerson {
  id: string
  name: string
  title: string
  team: string
  departmentIds: readonly string[]
}

/** Those of the people whom the sender may write to that an audience reaches, in their order. */
export function resolveAudience<Person extends Omit<AudiencePerson, 'name' | 'title'>>(
  { everyone, departments = [], teams = [], people = [], except = [] }: NoticeAudience,
  reachable: readonly Person[],
) {
  const [chosen, left] = [new Set(people), new Set(except)]
  return reachable.filter(
    ({ id, team, departmentIds }) =>
      !left.has(id) &&
      (everyone ||
        chosen.has(id) ||
        (team !== '' && teams.includes(team)) ||
        departmentIds.some(department => departments.includes(department))),
  )
}

export const namesSomebody = ({ everyone, departments, teams, people }: NoticeAudience) =>
  Boolean(everyone || departments?.length || teams?.length || people?.length)

/** Whether both name the same, in whichever order. */
export const sameAudience = (one: NoticeAudience, other: NoticeAudience) => keyOf(one) === keyOf(other)

const keyOf = ({ everyone, departments, teams, people, except }: NoticeAudience) =>
  JSON.stringify([
    Boolean(everyone),
    ...[departments, teams, people, except].map(list => [...(list ?? [])].sort()),
  ])
