import type { Piece } from '../engine'
import { peopleNamed } from '../names/people-named'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "Tell Sumaiya to come at 12", "sumaiya ke bolo nid copy niye ashte": applicants have no chat here, so they are told how to reach her. */
export async function toldApplicant({ call, turn, asked }: Thinking): Promise<Piece[]> {
  const { one, other = '' } = TOLD.map(form => form.exec(asked.text)?.groups).find(Boolean) ?? {}
  const finds = turn.skills.find(({ name }) => name === 'find_applicant')
  if (!one || !finds || peopleNamed(call, one).people.length) return []
  for (const typed of new Set([`${one} ${other}`.trim(), one])) {
    const { groups } = await call.ask('search.all', typed, { only: 'candidates', limit: 1 })
    const [found] = groups.flatMap(({ items }) => items)
    if (found)
      return [
        { text: `${found.title} isn’t in the chat, so I sent nothing. This is how you reach them:\n\n` },
        { use: toUse(finds, { name: found.title }) },
      ]
  }
  return []
}

const TOLD = [
  '^(?:(?:please|pls|ok|and|can you|could you)[\\s,]+)*(?:tell|ask|inform|message|msg|text|e?-?mail|write(?: to)?|remind|let) (?<one>\\p{L}{3,})(?: (?<other>\\p{L}{3,}))?',
  '^(?<one>[\\p{L}\\p{M}]{3,}?)(?: (?<other>[\\p{L}\\p{M}]{3,}?))? ?(?:ke|re|কে|রে) (?:\\S+ ){0,20}?(?:bol|jan[ai]|l[ei]kh|msg|mess?age|mone kor|বল|জান[াি]|ল[েি]খ|মেসেজ|মনে কর)',
].map(form => writtenSo(form))
