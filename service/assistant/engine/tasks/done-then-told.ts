/*
 * Handles a message that reports finished work, orders it closed and names someone to tell, all in
 * one breath. One of several patterns splits it into the report, the person and any extra words;
 * each half is then put back through the usual reader as a sentence of its own. Both halves must
 * come out as uses, or undefined is returned and nothing of the message is taken here.
 */
import { beginsWithOrder } from '../messages/message-first'
import { isChange } from '../messages/wishes-in-turn'
import { workByKey } from '../names/work-by-key'
import { CALLED } from '../reading/ke-bolo'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Found, Thinking, UsesFor } from '../thinking'

/**
 * "Vessel booked for 9 March, close that one and tell Imran", "booking kore felsi, kaj ta close kore Imran bhai ke janao": the work is
 * marked done, and he reads what was done, without the order for the assistant.
 */
export async function doneThenTold(
  thinking: Thinking,
  usesFor: UsesFor,
): Promise<(Found & { thinking: Thinking; isEach: true }) | undefined> {
  const text = comparable(thinking.asked.text).trim()
  const { done, whom, what = '' } = FORMS.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  // A report that is itself an order, such as one to add something, is no finished work, so the
  // message is left to other readings.
  if (!done || !whom || beginsWithOrder(done)) return undefined
  const ended = thinking.asIf(`${done}, mark it done`)
  const [work, ...others] = await workByKey(ended)
  // With exactly one work item found, its key replaces the report, so the second reading can't
  // land on another item. With none or several, the typed words are read as they are.
  const { uses } = await usesFor(work && !others.length ? thinking.asIf(`${work.key} is done`) : ended)
  // The length is checked because every() holds for an empty list. One use that isn't a status
  // change spoils the whole reading.
  const isMarked =
    uses.length > 0 && uses.every(use => use.skill === 'item_status' && isChange(thinking, use))
  if (!isMarked) return undefined
  const read = [done.replace(I_FIRST, ''), what.replace(/^(?:to|that) /i, '')].filter(Boolean).join('. ')
  const told = (await usesFor(thinking.asIf(`message ${whom}: ${read}`))).uses
  // The message follows the status changes and carries isOnlyAfter, which sets it apart from them.
  return told.length
    ? {
        ...{ thinking, isFound: false, isEach: true },
        uses: [...uses, ...told.map(use => ({ ...use, isOnlyAfter: true as const }))],
      }
    : undefined
}

const I_FIRST = writtenSo('^(?:ami|আমি) ')

/**
 * The report is taken lazily, 5 to 200 characters without a question mark or colon, so a question
 * never counts as done.
 */
const DONE = '(?<done>[^?:]{5,200}?)[\\s,.;।]+(?:(?:so|and|please|pls|ar|আর) )*'
const CLOSED =
  '(?:close|mark|tick|finish|set) (?:it|that|this|the|my)(?: (?:one|task|item|job))?(?: (?:as |to |off )?(?:done|finished|closed|completed?|off))*'
const CLOSED_IN_BANGLA =
  '(?:(?:[eo]i?ta|(?:kaj|task|item) ?(?:ta|ti)?|এটা|ওটা|(?:কাজ|টাস্ক)(?:টা|টি)?) )?(?:close|done|bondho|sh?esh|complete|বন্ধ|শেষ|ক্লোজ|ডান) (?:kor(?:e|o|en)|কর(?:ে|ো|েন))(?: (?:d(?:ao|en|in|iye)|দ(?:াও|েন|িন|িয়ে)))?'
const TOLD_IN_BANGLA = `(?<whom>${CALLED}) ?(?:ke|কে) (?:jana(?:o|n)|bol(?:o|en)|(?:bole|janiye) d(?:ao|en|in)|জানা(?:ও|ন)|বল(?:ো|েন)|(?:বলে|জানিয়ে) দ(?:াও|েন|িন))`
/**
 * The first form that matches wins, and it alone can capture what.
 */
const FORMS = [
  `^${DONE}${CLOSED}[\\s,.;]+(?:(?:and|then|also|please|pls) )*(?:tell|inform|notify|let|ask) (?<whom>${CALLED})(?: know)?(?: (?<what>[^?]{3,200}?))?[\\s.!]*$`,
  `^${DONE}(?:tell|inform|notify) (?<whom>${CALLED})[\\s,.;]+(?:(?:and|then|also|please|pls) )*${CLOSED}[\\s.!]*$`,
  `^${DONE}${CLOSED_IN_BANGLA}[\\s,.;।]+(?:(?:ar|ebong|আর|এবং) )?${TOLD_IN_BANGLA}[\\s.!।]*$`,
  `^${DONE}${TOLD_IN_BANGLA}[\\s,.;।]+(?:(?:ar|ebong|আর|এবং) )?${CLOSED_IN_BANGLA}[\\s.!।]*$`,
  // as it reads once whoever is told stands first
  `^${TOLD_IN_BANGLA}[:,]? (?:(?:je|যে) )?${DONE}${CLOSED_IN_BANGLA}[\\s.!।]*$`,
].map(form => writtenSo(form))
