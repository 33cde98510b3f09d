import type { GradeFrameworkData, GradeLevel } from '../../../model/grades/framework'
import { findLevel } from '../../../model/grades/levels'
import type { LevelPlace } from '../../../model/grades/person-grade'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'

export interface Framework {
  name: string
  version: number
  presetKey: string
  presetVersion: string
  effectiveFrom: string
  /** the one that jobs and grade changes use */
  active: boolean
  archived: boolean
  data: GradeFrameworkData
  /** ids of its levels by their codes: people and their history link to these, so that a new code reaches all of them */
  levelIds: Record<string, string>
  /** the latest code by id, also of levels that are gone */
  codes: Record<string, string>
}

export const Frameworks = kind<Framework>('grade_framework', {
  area: 'grades',
  columns: ['active'],
  indexes: [['active']],
})

/** A framework as one save left it. */
interface FrameworkVersion extends Pick<Framework, 'name' | 'version' | 'data' | 'levelIds'> {
  framework: string
  by: string
  at: string
}

export const FrameworkVersions = kind<FrameworkVersion>('grade_framework_version', { area: null })

export const currentFramework = (call: ReadCall) => call.records(Frameworks).first({ active: true })

export const needCurrentFramework = (call: ReadCall) =>
  currentFramework(call) ?? refuse('Your company has no grades yet. Pick a preset in People › Grades first.')

/** Every save stays readable: what people earned on a day is told by the framework of that day. */
export function keepVersion(
  call: ChangeCall,
  { id: framework, name, version, data, levelIds }: Rec<Framework>,
) {
  call.records(FrameworkVersions).add({
    id: `${framework}.${version}`,
    framework,
    name,
    version,
    data,
    levelIds,
    by: call.me.id,
    at: call.now.toISOString(),
  })
}

/** A level as it stands in its framework. */
export interface Standing extends Omit<LevelPlace, 'band' | 'track'> {
  framework: Rec<Framework>
  level: GradeLevel
  track: { key: string; name: string }
  /** the next one up in its track */
  above: GradeLevel | undefined
}

/** All frameworks with their levels by id: a directory of thousands asks for each of its rows. */
export const ladders = keptWhile([Frameworks], call => {
  const frameworks = new Map(
    call
      .records(Frameworks)
      .find()
      .map(framework => [framework.id, framework]),
  )
  const levels = new Map<string, Standing>()
  for (const framework of frameworks.values())
    for (const [code, id] of Object.entries(framework.levelIds)) {
      const found = findLevel(framework.data, code)
      if (found) levels.set(id, { framework, ...found, of: found.track.levels.length })
    }
  return { frameworks, levels }
})

/** A level by its code, as screens name it. */
export function needLevel(
  call: ReadCall,
  framework: Rec<Framework>,
  code: string,
): Standing & { id: string } {
  const level = findLevel(framework.data, code)?.level
  const id = level && framework.levelIds[level.code]
  const standing = id && ladders(call).levels.get(id)
  return standing
    ? { ...standing, id }
    : refuse(`${framework.name} has no level ${code}. Pick another one.`, 'notfound')
}

/** What lists call a level, also after it went. */
export const codeOf = (call: ReadCall, framework: string, level: string) =>
  ladders(call).frameworks.get(framework)?.codes[level] ?? ''
