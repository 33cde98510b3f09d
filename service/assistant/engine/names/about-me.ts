import { rememberedOf } from '../../../../model/remembered'
import type { Request } from '../reading/read-request'
import { isOwn, type Word } from '../reading/read-words'

/** "Koto din chuti nisi" says "I" by its verb alone; "besi" is more, and Islam a name. */
const BY_ITS_VERB = new RegExp(
  [
    '^(?!(?:be|de|khu)si$|[a-z]*(?:is|as|sa|ka|go|^a)lam$)[a-z]{2,}(?:lam|chh?i|[aeiou]si|[kr]si)$',
    '^(?:kor|ja|pa|kha|d[ei]|n[ei]|thak|ash?|bol|jana|par|dekh|likh|rakh|patha)bo$',
    '^(?!ইস|আস|সা|কা|গোলাম|আলাম)[\u0980-\u09ff]{2,}(?:লাম|ছি)$',
    '^(?:কর|যা|পা|খা|দ[েি]|ন[েি]|থাক|আস|বল|জানা|পার|দেখ|লিখ|রাখ|পাঠা)বো?$',
  ]
    .join('|')
    .normalize('NFKC'),
)

export const isSaidOfMe = ({ typed }: Word) => BY_ITS_VERB.test(typed)

/** Asked again for each word of a text, however long it is. */
export const isAboutMe = rememberedOf(({ words }: Request) =>
  words.some(word => isOwn(word) || isSaidOfMe(word)),
)
