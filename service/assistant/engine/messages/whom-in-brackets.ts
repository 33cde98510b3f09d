import type { ReadCall } from '../../../kernel/call'
import { groupNamed } from '../names/groups-named'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import { TELLS } from './not-for'

/**
 * "Tell Mahmud (the sales one) to call", "tell the supervisors (Nusrat and Rubel) that …": what stands behind those who are told only
 * says who they are, and is nothing to read. Nothing where it narrows down a group in a way that nobody here can tell.
 */
export function withWhomInBrackets(call: ReadCall, typed: string) {
  const text = typed.normalize('NFKC')
  const said = (BEHIND_WHOM.exec(text) ?? BEHIND_WHOM_IN_BANGLA.exec(text))?.groups
  const { whom = '', inside = '', lead, rest = '' } = said ?? {}
  const areNamed = (text: string, isSurely = false) =>
    text.split(AND).every(one => {
      const { people, isSure } = peopleNamed(call, one)
      return people.length > 0 && (isSure || !isSurely)
    })
  const name = whom.replace(BEHIND_NAME, '').trim()
  const isOfPeople = areNamed(name)
  if (!name || !(isOfPeople || groupNamed(call, name))) return typed
  const more = inside.replace(ALSO, '')
  const isMore = more !== inside
  const isNamed = areNamed(more, true)
  if (!isOfPeople && !isNamed && !ALL.test(inside)) return undefined
  const readers = isNamed && isMore ? `${name} and ${more}` : isNamed && !isOfPeople ? more : name
  if (lead !== undefined) return lead + readers + rest
  return `${readers} ${/[\u0980-\u09ff]/.test(rest) ? 'কে' : 'ke'} ${rest}`
}

export const WHOM_IN_BRACKETS =
  'I sent nothing, as I can’t tell who is meant in the brackets. Write their names as they stand in People.'

const AND = /\s*(?:[,&+]|(?<![\p{L}\p{M}])(?:and|n|ar|আর|ও|এবং)(?![\p{L}\p{M}]))\s*/iu
const ALSO = /^(?:and|also|plus|with|ar|আর)\s+(?:also )?/iu
const ALL = /^(?:all|every|both|\d+\b|sh?ob|সব)/iu

const BEHIND_NAME = writtenSo('[\\s,]*(?:ke|কে|der|দের)?\\s*$')
/** Who gets none is read elsewhere. */
const SAID = '\\((?!\\s*(?:but|not|except|excluding|without|minus|besides|\\S+ (?:chh?ara|bade?|ছাড়া|বাদে)))'
const WORD = '(?!(?:to|that|about|if|whether|not|know|who|when|what|how|i|we)\\b)[\\p{L}\\p{M}.,&]+'
const WHOM = `(?<whom>${WORD}(?: ${WORD}){0,5} ?)`
const BEHIND_WHOM = writtenSo(
  `^(?<lead>(?:${TELLS.replace('(?<verb>', '(?:')}|thank|congratulate) )(?:(?:the|all|of) )*${WHOM}${SAID}(?<inside>[^()]{1,80})\\)(?<rest>.*)$`,
)
const BEHIND_WHOM_IN_BANGLA = writtenSo(
  `^${WHOM}${SAID}(?<inside>[^()]{1,80})\\) ?(?:ke |কে |re |রে )?`,
  '(?<rest>(?:ektu |একটু )?(?:bol|jan|likh|lekh|mone|m[ae]ss?[ae]g|msg|sms|বল|জান|লিখ|লেখ|মনে|মেসেজ|ম্যাসেজ).*)$',
)
