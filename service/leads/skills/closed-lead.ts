import { writtenSo } from '../../assistant'
import { wordOf } from '../../kernel/skill'
import { CALLED_BEFORE, callTold, isCallMade, LONGEST_TOLD } from './call-told'

const LEAD = '(?<lead>[^,:?]{2,60}?)'
/** Why, at the end */
const REST = '(?<rest>(?:\\s*[,.:;–-]| (?:because|since|as|karon|কারণ) )[^?]*)?[\\s.!।]*$'

const ELSEWHERE =
  '(?:some(?:one|body|where) else|elsewhere|another (?:company|supplier|factory|seller|shop|place)|(?:a|the) competitor)'
const ELSEWHERE_IN_BANGLA =
  '(?:onn?o|অন্য) ?(?:jayga|jaiga|company|factory|dokan|karo|lok|জায়গা|কোম্পানি|ফ্যাক্টরি|দোকান|কারো|লোক)(?: ?(?:r|er|র|ের))?(?: (?:kach?h?e?|কাছ))? (?:theke|থেকে) (?:kin|ni|কিন|নি)[\\p{L}\\p{M}]+(?: (?:fel|ফেল|n|ন)[\\p{L}\\p{M}]+)?'
const CLOSE = 'close|drop|archive|shut'
const CLOSED_IN_BANGLA =
  '(?:(?:bondho|bond|band|close|off|baa?d|lost|বন্ধ|ক্লোজ|অফ|বাদ|লস্ট)(?: (?:e|hisebe|হিসেবে))?(?: (?:mark|মার্ক))? (?:(?:kore|করে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]*)'

/** "Mark Golam Mostafa as lost, price too high", "uttara mart er lead ta bondho koro"; a card or a phone that somebody lost is no lead */
const CLOSED = [
  `^(?:please |pls )?(?:${CLOSE}) (?:the |my |our )?lead (?:of |for |with |from |called )?${LEAD}${REST}`,
  `^(?:please |pls )?(?:${CLOSE}) (?:the |my |our )?(?!(?:the|an?|my|our|this|that|each|every|all|old|new)\\b)${LEAD}(?:['’]s)? lead${REST}`,
  `^(?:please |pls )?(?:mark|set|move|put|close|change) (?:the lead )?(?!(?:the|an?|my|our|his|her|their|this|that|it)\\b)(?!.*\\b(?:my|card|phone|laptop|sim|keys?)\\b)${LEAD} (?:as|to) (?:lost|(?<refusal>(?:not|un) ?interested))(?!\\p{L})${REST}`,
  `^(?!.*(?:card|কার্ড))${LEAD} ?(?:ke|কে) (?:lost|লস্ট) (?:(?:e|hisebe|হিসেবে) )?(?:mark |মার্ক )?(?:kor|de?i?|da|কর|দ)[\\p{L}\\p{M}]*${REST}`,
  `^${LEAD}(?: ?(?:er|r|ke|এর|ের|র|কে))? (?:lead|লিড) ?(?:ta|ti|টা|টি)? ${CLOSED_IN_BANGLA}${REST}`,
  `^${LEAD} (?:(?:bol[a-z]+|janai[a-z]+|বল[\\p{L}\\p{M}]+) )?(?<refusal>(?:ar |আর )?(?:kinbe|n[ei]be|lagbe|agrohi|interested|raji|কিনবে|ন[িে]বে|লাগবে|আগ্রহী|রাজি)n? (?:na|no[iy]|না|নয়|নন))[\\s,.;:।–-]+(?:(?:or |ওর )?(?:lead|লিড) ?(?:ta|টা)? |eta |ota |এটা |ওটা )?${CLOSED_IN_BANGLA}[\\s.!।]*$`,
  `^(?:please )?close (?!(?:the|an?|my|our|it|this|that|task|item)\\b)${LEAD}(?<rest>[,;:–-] ?(?=[^?]*(?:${ELSEWHERE}|expensive|price|not interested|no need|said no|(?:never|not|n['’]?t) (?:pick|answer|respond|reply)|no (?:answer|response|reply)))[^?]*)$`,
].map(form => writtenSo(form))

const CLOSE_AT_END = `[,;.।–-]+ ?(?:(?:so|and|please|pls|just|tai|তাই) )*(?:(?<isLead>(?:${CLOSE}) (?:the|his|her|their|that|this) lead|(?:mark|set|put) (?:it|him|her|them|the lead) (?:as |to )?lost|(?:lead|লিড) ?(?:ta|ti|টা|টি)? ${CLOSED_IN_BANGLA})|(?:${CLOSE}) (?:it|him|her|them)|(?:(?:eta|ota|এটা|ওটা) )?${CLOSED_IN_BANGLA})(?:[\\s,;:–-]+(?:no|not) (?:response|answer|reply|contact|reachable|interested)[^,?]{0,30})?[\\s.!।]*$`
/** "Uttara Mart doesn't answer" of “Uttara Mart doesn't answer, close the lead” */
export const TOLD_BEFORE_CLOSING = writtenSo(`^[^?]{5,300}?(?=${CLOSE_AT_END})`)

/** A lead that is to be closed; whoever tells of a call that was made closes it with that. */
export function closedLeadIn(text: string) {
  const closed = text.length > LONGEST_TOLD || isCallMade(text) ? undefined : closedIn(text)
  return closed && !NO_NAME.test(closed.lead) ? closed : undefined
}

/** "Close the lead Uttara Mart unless they call", "keno uttara mart er lead ta bondho …", "Karim bolse …": nothing of that is a wish to close it. */
const NO_NAME = writtenSo(
  wordOf(
    'if|unless|except|until|once|when|why|who|how|said|says|told|wants|tell|ask|remind',
    'jodi|keno|kobe|kokhon|ki|ki[bv]h?abe|bol\\S*|mone|যদি|কেন|কবে|কখন|কি|কীভাবে|কিভাবে|বল\\S*|মনে',
  ),
)

function closedIn(text: string): { lead: string; reason?: string; told?: string } | undefined {
  const { lead, refusal, rest = '' } = CLOSED.map(said => said.exec(text)?.groups).find(Boolean) ?? {}
  const reason = WHY.exec(rest)?.groups?.reason ?? refusal
  const { 0: told, groups } = TOLD_BEFORE_CLOSING.exec(text) ?? {}
  if (lead && refusal && told) return { lead, told }
  if (lead) return { lead, ...(reason && { reason }) }
  const elsewhere = told && boughtElsewhereIn(told.replace(/[\s,;]+$/, ''))
  if (elsewhere) return elsewhere
  const { lead: whose, outcome } = (told && (callTold(told) ?? (groups?.isLead && theirs(told)))) || {}
  // “close it” may be about anything of which nothing else is told
  return told && whose && (groups?.isLead || (outcome && CALLED_BEFORE.test(told)))
    ? { lead: whose, told }
    : undefined
}

/** "Anando Kids er budget nai" of “…, lead ta close koro” */
function theirs(told: string): { lead?: string; outcome?: undefined } {
  return THEIRS.exec(told)?.groups ?? {}
}
const THEIRS = writtenSo("^(?<lead>[^,:?]{3,50}?)(?:['’]s| (?:er|r|ke)|ের| এর|কে) \\S")

const WHY =
  /^(?:\s*[,.:;–-]\s*|\s+)(?:(?:because|since|as|karon|কারণ) )?(?<reason>.*[\p{L}\p{N}].*?)[\s.!।]*$/isu

/** "Little Star bought from someone else": that closes a lead as well, with the call in which they said so. */
const BOUGHT_ELSEWHERE = [
  `^(?:the lead )?(?!(?:i|we|you|s?he|they|who|which|did|has|tell|ask|the|our)\\b)${LEAD} (?:has |have |already )*(?<reason>(?:bought|ordered|went|buys?) (?:it |them |already )*(?:from |with |to )?${ELSEWHERE})[\\s.!]*$`,
  `^(?!(?:ami|amra|apni|ke|আমি|আমরা|আপনি|কে)(?![\\p{L}\\p{M}]))${LEAD} (?<reason>${ELSEWHERE_IN_BANGLA})[\\s.!।]*$`,
].map(form => writtenSo(form))

export function boughtElsewhereIn(text: string) {
  const { lead, reason } = BOUGHT_ELSEWHERE.map(said => said.exec(text)?.groups).find(Boolean) ?? {}
  return lead && reason ? { lead, reason } : undefined
}
