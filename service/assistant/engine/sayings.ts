import { existsSync, readdirSync, readFileSync } from 'node:fs'

/**
 * What people type for each skill, by its name: a module's `sayings.txt` has groups of lines, each under the name of a skill.
 * `{who}` and `{when}` stand for anybody and any days, as do the names of what the skill takes.
 */
export function readSayings(service: string) {
  const files = readdirSync(service).map(module => `${service}/${module}/sayings.txt`)
  const groups = files
    .filter(file => existsSync(file))
    .flatMap(file =>
      readFileSync(file, 'utf8')
        .trim()
        .split(/\n{2,}/),
    )
  return new Map(
    groups.map(group => {
      const [name = '', ...lines] = group.split('\n')
      return [name, lines] as const
    }),
  )
}
