import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Tell Sumaiya to come at 12", "sumaiya ke bolo nid copy niye ashte": applicants have no chat here, so whoever wants that is told how to reach her. */
export async function toldApplicant({ call, turn, asked }: Thinking): Promise<string | undefined> {
  const { one, other = '' } = TOLD.map(form => form.exec(asked.text)?.groups).find(Boolean) ?? {}
  if (!one || !turn.skills.some(({ name }) => name === 'find_applicant')) return undefined
  if (peopleNamed(call, one).people.length) return undefined
  for (const typed of new Set([`${one} ${other}`.trim(), one])) {
    const { groups } = await call.ask('search.all', typed, { only: 'candidates', limit: 1 })
    const [found] = groups.flatMap(({ items }) => items)
    if (found)
      return `${found.title} applied for a job and isn’t in the chat, so I sent nothing. Ask me “What is ${found.title}’s phone number?” to reach them.`
  }
  return undefined
}

const TOLD = [
  '^(?:(?:please|pls|ok|and|can you|could you)[\\s,]+)*(?:tell|ask|inform|message|msg|text|e?-?mail|write(?: to)?|remind|let) (?<one>\\p{L}{3,})(?: (?<other>\\p{L}{3,}))?',
  '^(?<one>[\\p{L}\\p{M}]{3,}?)(?: (?<other>[\\p{L}\\p{M}]{3,}?))? ?(?:ke|re|কে|রে) (?:\\S+ ){0,20}?(?:bol|jan[ai]|l[ei]kh|msg|mess?age|mone kor|বল|জান[াি]|ল[েি]খ|মেসেজ|মনে কর)',
].map(form => writtenSo(form))
