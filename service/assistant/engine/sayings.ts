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
  const sayings = new Map<string, string[]>()
  for (const group of groups) {
    const [name = '', ...lines] = group.split('\n')
    // of two, the first would be lost without a word
    if (sayings.has(name)) throw new Error(`The sayings of “${name}” stand in two groups: make one of them.`)
    sayings.set(name, lines)
  }
  return sayings
}
