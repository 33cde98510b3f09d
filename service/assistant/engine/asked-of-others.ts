import type { Use } from './engine'
import { comparable } from './read-words'

/** "Msg Rubel: lot 12 ok to cut?" asks him, and without its sign would tell him to. */
export function withQuestionMark(use: Use, typed: string): Use {
  const text = comparable(typed).trim()
  const [, said = ''] = /(?::|\s[–-])\s+(.+)\?$/su.exec(text) ?? []
  const values = Object.entries(use.values).map(([name, value]) => [
    name,
    value === said ? `${value}?` : value,
  ])
  return said ? { ...use, values: Object.fromEntries(values) } : use
}
