import { todayBd } from '../../../../model/dates'
import { isSameName } from '../../../../model/names'
import { lastSkill } from '../after-answer/last-used'
import { peopleNamed } from '../names/people-named'
import { strangerHandled } from '../names/stranger-handled'
import { meansOther, wordsOf } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Tell Sumaiya to come at 12", "sumaiya ke bolo nid copy niye ashte": applicants have no chat here, so whoever wants that is told how to reach her. */
export async function toldApplicant(
  { call, turn, last, request: { text: typed } }: Thinking,
  isInFull = false,
): Promise<string | undefined> {
  // "Will Beauty Rani be there?", "ask her to bring her NID"
  const told = slotsOf(lastSkill({ turn, last })).find(([, { names }]) => names?.includes('candidates'))?.[0]
  const spokenOf = told && last?.values[told] ? strangerHandled(turn, undefined) : undefined
  const text = spokenOf
    ? typed.replace(TO_HER, `$1${spokenOf}`).replace(TO_HER_IN_BANGLA, `${spokenOf} ke `)
    : typed
  const { one, other = '' } = TOLD.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  // “him” stands in Rahima
  if (!one || wordsOf(one).some(meansOther) || !turn.skills.some(({ name }) => name === 'find_applicant'))
    return undefined
  // whoever was hired and hasn't joined yet is in the directory already
  const colleagues = peopleNamed(call, one).people
  if (colleagues.some(({ startDate = '' }) => startDate <= todayBd(call.now))) return undefined
  for (const typed of isInFull ? [`${one} ${other}`] : new Set([`${one} ${other}`.trim(), one])) {
    const { groups } = await call.ask('search.all', typed, { only: 'candidates', limit: 1 })
    const [found] = groups.flatMap(({ items }) => items)
    if (found && !(isInFull && !isSameName(found.title, typed)))
      return `${found.title} applied for a job and isn’t in the chat, so I sent nothing. Ask me “What is ${found.title}’s phone number?” to reach them.`
  }
  return undefined
}

const TO_HER =
  /^((?:(?:please|pls|ok|and|can you|could you)[\s,]+)*(?:tell|ask|inform|message|text|write(?: to)?|remind) )(?:her|him)(?!\p{L})/iu
const TO_HER_IN_BANGLA = writtenSo(
  '^(?:(?:tah?ole|ok|তাহলে|ওকে)[\\s,]+)*(?:take|oke|unake|onake|তাকে|ওকে|উনাকে) ',
)
const TOLD = [
  '^(?:(?:please|pls|ok|and|can you|could you)[\\s,]+)*(?:tell|ask|inform|message|msg|text|e?-?mail|write(?: to)?|remind|let) (?!(?:him|her|them|that|this|the|our|all)(?!\\p{L}))(?<one>\\p{L}{3,})(?: (?<other>\\p{L}{3,}))?',
  '^(?<one>[\\p{L}\\p{M}]{3,}?)(?: (?<other>[\\p{L}\\p{M}]{3,}?))? ?(?:ke|re|কে|রে) (?:\\S+ ){0,20}?(?:bol|jan[ai]|l[ei]kh|msg|mess?age|mone kor|বল|জান[াি]|ল[েি]খ|মেসেজ|মনে কর)',
].map(form => writtenSo(form))
