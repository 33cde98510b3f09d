import { TRAITS } from './methods'
import type { Trait } from './traits'

/**
 * Whether a call only reads, told from its name: the client caches and repeats reads, and gives every change
 * a key. The service's handlers don't compile where this takes them for something else.
 */
export function isReadMethod(name: string) {
  const trait = traitOf(name)
  return trait ? trait !== 'change' : READ_WORD.test(name) || OLDER_READ.test(name)
}

export const traitOf = (name: string) =>
  Object.hasOwn(TRAITS, name) ? (TRAITS as Record<string, Trait>)[name] : undefined

/** The same for the types. */
export type IsRead<Name> = Name extends keyof typeof TRAITS
  ? (typeof TRAITS)[Name] extends 'change'
    ? false
    : true
  : Name extends OlderRead
    ? true
    : Lowercase<Name & string> extends ReadWord | `${string}${'.' | ':'}${ReadWord}`
      ? true
      : false

type ReadWord = (typeof READ_WORDS)[number]
type OlderRead = `legacy:api${string}${(typeof OLDER_READ_WORDS)[number]}`

const READ_WORDS = [
  ...['boot', 'version', 'versions', 'page', 'list', 'get', 'me', 'mine', 'overview', 'today'],
  ...['home', 'history', 'search', 'preview', 'insights', 'dashboard', 'board', 'calendar'],
  ...['options', 'perms', 'pictures', 'directory', 'issues', 'issue', 'project', 'mywork'],
  ...['visibility', 'profiles', 'folder', 'queue', 'stats', 'summary'],
] as const
const OLDER_READ_WORDS = ['Boot', 'Get', 'List', 'Load', 'Version', 'History'] as const

const READ_WORD = new RegExp(`(^|[.:])(${READ_WORDS.join('|')})$`, 'i')
const OLDER_READ = new RegExp(`^legacy:api\\w*(${OLDER_READ_WORDS.join('|')})$`)
