import { literally } from './words'

/** What people are called by. Bangladeshi names often begin with a title or a short form of Muhammad or Mosammat. */
const BEFORE_NAMES_IN_BANGLA = ['মো', 'মোহাম্মদ', 'মোহাম্মাদ', 'মুহাম্মদ', 'মোছা', 'মোসা', 'মোছাম্মৎ', 'মোসাম্মৎ']
const BEFORE_NAMES = ['md', 'mohammad', 'mohammed', 'muhammad', 'mst', ...BEFORE_NAMES_IN_BANGLA]
const SHORT_LIST = ['md', 'mohammad', 'mst', 'mr', 'mrs', 'dr', 'engr', ...BEFORE_NAMES_IN_BANGLA, 'ডা', 'ড']
const SPOKEN = [...SHORT_LIST, 'mohammed', 'muhammad', 'ms']
const ALL = [...SPOKEN, 'mohd', 'sk']
const NOT_INITIALLED = [
  ...'md mohammad mohammed muhammad mohd mr mrs ms miss dr engr prof sheikh sk syed'.split(' '),
  ...BEFORE_NAMES_IN_BANGLA,
]
/** Nobody is called by these alone, as somebody may be by Mohammad. */
export const TITLES = [
  ...['md', 'mohd', 'mst', 'mr', 'mrs', 'ms', 'miss', 'dr', 'engr', 'prof', 'janab'],
  ...['মো', 'মোছা', 'মোসা', 'মি', 'মিসেস', 'ডা', 'ড', 'ডক্টর', 'ইঞ্জি', 'ইঞ্জিনিয়ার', 'জনাব', 'জনাবা'],
].map(title => title.normalize('NFKC'))

/** In sentences about somebody: "{first name} is told". */
export function firstName(name?: string) {
  const word = calledBy(name, ALL) ?? wordsOf(name).at(-1)
  return word?.replace(/^[a-z]/, letter => letter.toUpperCase()) ?? 'them'
}

/** After "Good morning": only one such form is left out. */
export const greetingName = (name?: string) => calledBy(name, BEFORE_NAMES, 1) ?? wordsOf(name)[0] ?? ''

/** In a conversation. */
export const givenName = (name: string) => calledBy(name, SPOKEN) ?? wordsOf(name)[0] ?? name

/** Where several people are named in a row. */
export const shortName = (name: string) => calledBy(name, SHORT_LIST) ?? name

/** In place of a face. */
export function faceInitials(name: string) {
  const words = wordsOf(name).filter(word => !isTitle(word, SHORT_LIST))
  return initialsOf(words.slice(0, 2)) || '?'
}

/** Of the first and the last word. */
export function initials(name: string) {
  const words = wordsOf(name)
  return initialsOf(words.length > 1 ? [words[0], words.at(-1)] : words)
}

/** Of a name or an e-mail address, at most two. */
export const shortInitials = (text: string) => initialsOf(text.split(/[\s@.]+/)).slice(0, 2) || '?'

/** "A.K.R.", as people initial the pages of a paper; a title alone is a name, too. */
export function signedInitials(name: string) {
  const words = wordsOf(name.replaceAll(/[().,[\]{}]/g, ''))
  const own = words.filter(word => !isTitle(word, NOT_INITIALLED))
  return [...initialsOf((own.length ? own : words).slice(0, 3))].map(letter => `${letter}.`).join('')
}

/** "Rahim", "Rahim and Karim", "Rahim, Karim and Salma" */
export function joinNames(names: string[], last: 'and' | 'or' = 'and') {
  return names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} ${last} ${names.at(-1)}`
}

/** The same with "4 others" at its end, where they would fill the screen. */
export function joinSomeNames(names: string[], most = 6) {
  const more = names.length - most
  return joinNames(more > 1 ? [...names.slice(0, most), `${more} others`] : names)
}

/** Calls somebody otherwise in a text that lists people; whoever has a longer name with theirs in it keeps it. */
export function renameInList(text: string, name: string, called: string) {
  const whole = new RegExp(`(?<=^|^added |, | and )${literally(name)}(?=,| and | \\(|'s team|$)`, 'g')
  return text.replaceAll(whole, () => called)
}

/** A name for comparing, in any case: nobody sees a second space between the words. */
export const plainName = (name: string) => wordsOf(name).join(' ').toLowerCase()

/** As lists sort them; for thousands, `localeCompare` takes several times as long. */
export const { compare: compareNames } = new Intl.Collator()

export const isSameName = (one: string, other: string) => plainName(one) === plainName(other)

/** The first word that isn't a title; at most `most` titles are passed over. */
function calledBy(name: string | undefined, titles: string[], most = Number.POSITIVE_INFINITY) {
  return wordsOf(name).find((word, index) => index >= most || !isTitle(word, titles))
}

/** Whether a word only stands before a name, as in "Dr. Karim" and "মোঃ রহিম". */
export const isTitleOfName = (word: string) => isTitle(word, TITLES)

/** "Mohammad Rakib" is registered as "Md. Rakib", unless somebody is called Mohammad. */
export const mayBeTitle = (word: string) => isTitle(word, BEFORE_NAMES)

/** "Engr. Mizan" as he is called, without what stands before his name */
export function withoutTitle(name: string) {
  const words = wordsOf(name)
  const first = words.findIndex(word => !isTitleOfName(word))
  return first > 0 ? words.slice(first).join(' ') : name
}

/** Bangla shortens a word with a visarga, for which many type a colon. */
const isTitle = (word: string, titles: string[]) => titles.includes(word.toLowerCase().replace(/[.:ঃ]$/, ''))

const wordsOf = (name = '') => name.split(/\s+/).filter(Boolean)

const initialsOf = (words: (string | undefined)[]) =>
  words.map(word => word?.[0]?.toUpperCase() ?? '').join('')
