import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { keyToldIn } from '../names/item-named'
import { workByKey } from '../names/work-by-key'
import { writtenSo } from '../reading/written-so'
import { type Asked, think } from '../thinking'

/**
 * "I handed the size set to DHL. Note it on the task", "courier e disi, task e likhe rakho": what was said first is the comment, on the work that it
 * names or that was just told of.
 */
export async function notedOnWork(call: ReadCall, turn: Turn, said: Asked): Promise<string | undefined> {
  const { told, there, more = '' } = NOTED_LAST.exec(said.text.trim())?.groups ?? {}
  if (!told) return undefined
  const isShown = said.task !== undefined || said.page?.page === 'projects.issue'
  const isWork = SAYS_TASK.test(there ?? '')
  // “write it there” may be about a lead as well
  const named = isShown || !isWork ? [] : await workByKey(think(call, turn, { ...said, text: told }))
  const [only, ...others] = named
  const key = isShown || others.length ? undefined : (only?.key ?? keyToldIn(turn.messages))
  return key || isShown || isWork ? `comment on ${key ?? 'it'}: ${told}${more}` : undefined
}

const TASK = '(?:task|item|kaj|টাস্ক|আইটেম|কাজ)'
const THERE = `(?:(?:oi|ei|[eo]i?ta|ওই|এই|[এও]টা) )?(?:${TASK} ?(?:ta|টা)? ?(?:te|e|y|তে|এ|ে|য়)|(?:ok|sek|ek)hane|(?:ও|সে|এ)খানে)`
const NOTED_LAST = writtenSo(
  '^(?<told>\\S[^?]{4,400}?)\\s*[,;.।]\\s*(?:(?:and|so|please|pls|ar|আর) )*(?<there>',
  '(?:put|write|note|add|save|log) (?:(?:that|this|it) )?(?:down )?(?:there|(?:on|in|under|to) (?:(?:the|that|this|my|its) (?:task|item|job|work)|it))',
  `|${THERE} (?:(?:[eo]i?ta|[এও]টা) )?(?:(?:likhe|note|comment|লিখে|নোট|কমেন্ট) (?:kore )?(?:rakh|d|kor|রাখ|দ|কর)[\\p{L}\\p{M}]+|likh(?:o|en|un)|লিখ(?:ো|েন|ুন)|লেখ(?:ো|েন))`,
  ')(?<more>,? and (?:make|move|set|mark) (?:it|that) [^,;.?]{3,40})?[\\s.!।]*$',
)
const SAYS_TASK = writtenSo('(?<![\\p{L}\\p{M}])(?:task|item|job|work|kaj|টাস্ক|আইটেম|কাজ)')
