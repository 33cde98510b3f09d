import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { peopleNamed } from './people-named'
import { workAskedAfter } from './work-asked'

/** "What did Imran say about the courier thing?": where no message has that, what is written on the work called so. */
export async function writtenOnWork(thinking: Thinking, [use, ...others]: Use[]): Promise<Use | undefined> {
  const { call, request, asIf } = thinking
  const { words, who, where } = use?.values ?? {}
  if (use?.skill !== 'chat_find' || others.length || !words || where || IN_CHAT.test(request.text))
    return undefined
  const [author] = peopleNamed(call, String(who ?? '')).people
  const found = await call.ask('chat.search', String(words), author ? { authorId: author.id } : {})
  const work = found.length ? undefined : await workAskedAfter(asIf(`how is the ${words} going?`))
  const [item, ...more] = work?.isSure ? work.uses : []
  if (item?.skill !== 'item_standing') return undefined
  // of several, the skill tells of the one where something is written
  return { ...item, values: { item: more.length ? String(words) : item.values.item, written: request.text } }
}

const IN_CHAT = writtenSo('(?<![\\p{L}\\p{M}])(?:chat|messages?|group|channel|চ্যাট|মেসেজ|গ্রুপ)')
