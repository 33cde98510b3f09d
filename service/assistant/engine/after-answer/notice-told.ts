import { DONE, type Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { LINK, lastTold } from './points-told'

/** "Approve Nusrat's notice" (done), "who has read it?": that notice, and nothing else that went out to be read. */
export function withNoticeTold({ messages }: Turn, asked: Asked): Asked {
  const [title, ...others] = !asked.task && WHO_READ_IT.test(asked.text) ? noticesIn(lastTold(messages)) : []
  if (!title) return asked
  const text = others.length ? 'Which notices haven’t been read yet?' : `Who has read the notice “${title}”?`
  return { ...asked, text }
}

function noticesIn(told: string) {
  const { title } = POSTED.exec(told)?.groups ?? {}
  return title ? [title] : Array.from(told.matchAll(NOTICE), ([, name = '']) => name)
}
/** "Done: Approve: Nusrat Jahan wants to post a notice to her team (6 people): Lunch is at 2." */
const POSTED = new RegExp(`^${DONE}[^“”]*?post a notice(?: to [^:]+)?: (?<title>.+?)\\.(?=\\s|$)`, 'i')
/** One that stands first in its line; elsewhere it is the page */
const NOTICE = new RegExp(`(?<=^(?:- )?)${LINK.source.replace('\\([^)]*\\)', '\\(notices:\\d+\\)')}`, 'gm')

const READ = 'read|seen|opened|confirmed|answered|acknowledged'
const WHO_READ_IT = writtenSo(
  '^(?:(?:and|so|ok)[\\s,]+)*(?:',
  `(?:who|how many(?: people)?)(?: (?:has|have|did))?(?:n['’]?t| not)?(?: already)? (?:${READ}|see|open|answer|confirm)(?: (?:it|this|that))?(?: (?:yet|so far|already))?`,
  `|(?:has|have|did) (?:every(?:one|body)|any(?:one|body)|they|people)(?: all)? (?:${READ}|see|open) (?:it|this|that)(?: yet)?`,
  '|(?:(?:[eo]|sh?e)ta |[এও]টা |সেটা )?(?:ke ke|kara|(?:koy|kot[ao]) ?jon|sh?obai(?: ki)?|কে কে|কারা|(?:কয়|কত) ?জন|সবাই(?: কি)?) (?:(?:[eo]|sh?e)ta |[এও]টা |সেটা )?',
  '(?:por(?:e|ech|ch|s)[a-z]*|dekh(?:e|ch|s)[a-z]*|(?:uttor|উত্তর) (?:d|দ)[\\p{L}\\p{M}]*|পড়[\\p{L}\\p{M}]*|দেখ[\\p{L}\\p{M}]*)(?: (?:ni|nai|নি|নাই))?',
  ')[^\\p{L}\\p{N}]*$',
)
