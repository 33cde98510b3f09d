import type { Turn } from '../engine'
import { writtenSo } from './written-so'

/** "Who has the belt of iron table 4? Is it my job?": whoever is told who has it knows whether it is theirs. */
export const withoutMineAsked = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => {
    const { who } = (said.who === 'person' && WHO_AND_MINE.exec(said.text.trim())?.groups) || {}
    return who ? { ...said, text: `${who}?` } : said
  }),
})

const WHO_AND_MINE = writtenSo(
  "^(?<who>(?:who(?:[’']?s)?(?!\\p{L})[^?,]{5,120}?|[^?,]{3,100} (?:ke|kar|কে|কার) [^?,]{2,40}?))(?:\\s*\\?+\\s*|, ?)",
  '(?:(?:or )?is (?:it|that|this) (?:me|mine|my (?:job|task|work))',
  '|(?:(?:eta|ota|na|naki|এটা|ওটা|না|নাকি) )?(?:ki |কি )?(?:amar|আমার) (?:(?:kaj|dayitt?o|কাজ|দায়িত্ব)(?: (?:naki|ki|নাকি|কি))?|naki|নাকি))[\\s?.।]*$',
)
